// The game's own catalogue, names and texts, for the length of a test.
#pragma once
#include "catalogue/gamecontent.h"
#include "content/people/persondetails.h"
#include "support/gametexts.h"

class Catalogue {
 public:
  Catalogue() {
    corvantis::GameContent::instance().LoadAllTypes();
    corvantis::PersonDetails::Builder::InitializeNames("Default");
  }
  // Tests add kits and change prices.
  ~Catalogue() { corvantis::GameContent::instance() = {}; }

 private:
  GameTexts texts_;
};
