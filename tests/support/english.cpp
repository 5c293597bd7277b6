// Tests expect English texts and American numbers, whatever language the machine speaks.
#include <cstdlib>

const int speaksEnglish = setenv("LC_ALL", "C", 1);
