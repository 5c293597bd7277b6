// Graphics drivers hold memory in their own variables. Were they unloaded, the leak check would take it for lost.
extern "C" int dlclose(void*) { return 0; }
