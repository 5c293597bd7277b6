/*
 * Turns the command line into settings and an extract and hands both to Install. With --ship the
 * city goes into the given folder, with the extract's file name as its id; without it, the game
 * folders are set first and the city goes into the player's folder. A std::exception from any of
 * these steps ends up at the bottom of main, which prints it and returns 1.
 */
#include <iostream>
#include <map>
#include <stdexcept>
#include <string_view>

#include "citydata/install.h"
#include "engine/data/json.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "map/records/builtincities.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* USAGE = R"(usage: tools/add-city FILE [OPTION …]
Makes a playable city from an OpenStreetMap extract (.osm.pbf, .osm, .osm.gz, .osm.bz2).
  --name NAME       which town of the map is meant, or what the largest is to be called
  --country CODE    two letters, such as GB
  --user-data DIR   the player's folder, if it isn't the usual one
  --settings FILE   districts, climate and more, as in tools/citydata/cities
  --ship DIR        for the build: into that folder of shipped cities instead
)";

struct Arguments {
  fs::path extract;
  std::map<std::string, std::string> options = {
      {"--name", ""}, {"--country", ""}, {"--user-data", ""}, {"--settings", ""}, {"--ship", ""}};
};

Arguments Parse(int count, char** words) {
  Arguments arguments;
  for (int i = 1; i < count; ++i) {
    // An option needs a word after it, so one that ends the line falls through to the usage text,
    // as do unknown options and a second file. Of an option given twice the last value counts.
    if (arguments.options.contains(words[i]) && i + 1 < count)
      arguments.options[words[i]] = words[i + 1], ++i;
    else if (words[i][0] != '-' && arguments.extract.empty())
      arguments.extract = words[i];
    else
      throw std::invalid_argument(USAGE);
  }
  const size_t letters = arguments.options["--country"].size();
  if (arguments.extract.empty() || (letters != 0 && letters != 2)) throw std::invalid_argument(USAGE);
  return arguments;
}

citydata::CitySettings ReadSettings(const fs::path& file) {
  citydata::CitySettings settings;
  engine::Problems problems;
  const std::string text = engine::ReadFile(file);
  try {
    engine::ReadGraph(engine::TypeOf<citydata::CitySettings>(), &settings, text, problems);
  } catch (const std::invalid_argument& mistake) {
    // A mistake that stops the reading joins the other problems, so that they are told together
    // with the name of the file.
    problems.push_back({engine::LogLevel::ERROR, mistake.what()});
  }
  if (!problems.empty()) throw std::runtime_error(file.string() + ": " + engine::ToText(problems));
  return settings;
}

citydata::CitySettings SettingsOf(Arguments& arguments) {
  citydata::CitySettings settings;
  // The file comes first: it replaces the settings as a whole and would wipe out the options set
  // below.
  if (const fs::path file = arguments.options["--settings"]; !file.empty()) settings = ReadSettings(file);
  if (!arguments.options["--name"].empty()) settings.name = arguments.options["--name"], settings.isAskedFor = true;
  if (!arguments.options["--country"].empty()) settings.isoCode = arguments.options["--country"];
  const std::string file = arguments.extract.filename();
  // Up to the first dot, so bern.osm.pbf gives bern. Without a dot, find returns npos and the
  // whole name stays.
  settings.fileName = file.substr(0, file.find('.'));
  return settings;
}

// endl flushes, so a step shows while its work is still going on.
void Tell(const std::string& step) { std::cout << step << std::endl; }

}  // namespace

int main(int count, char** words) try {
  Arguments arguments = Parse(count, words);
  const citydata::CitySettings settings = SettingsOf(arguments);
  Tell("Reading " + arguments.extract.filename().string());
  const citydata::Extract extract = citydata::ReadExtract(arguments.extract);
  if (const fs::path shipped = arguments.options["--ship"]; !shipped.empty()) {
    citydata::Install(extract, settings, shipped, settings.fileName, Tell);
    return 0;
  }
  engine::SetGameFolders(engine::FindFolders("Corvantis", {.user = arguments.options["--user-data"]}));
  const std::string id = citydata::Install(extract, settings, corvantis::BuiltinCities::PlayersFolder(), {}, Tell);
  Tell("Done: the city search of free play finds it now. Its id is " + id);
} catch (const std::exception& failure) {
  std::cerr << failure.what() << '\n';
  return 1;
}
