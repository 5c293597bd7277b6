// Turns the rows of a spreadsheet's tab into content files and texts. The tab's first row names the columns; each
// further row is an element, its cells are the attributes, and a row "/name" closes an element that holds others.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/collections/nicedictionary.h"

namespace corvantis {

struct TabFormat {
  std::string RootElement;                   // starts a new file, named by its id
  std::vector<std::string> NestingElements;  // hold others, up to their closing row
  std::vector<std::string> ignoredElements;  // not written, unless they hold others
  std::vector<std::string> ignoredFields{"comment", "comments", "COMMENT", "COMMENTS", "RAMKA?"};
  std::string IdPrefix;  // put before the ids of the two outer levels
  // Changes the parts of a text's key before they are joined.
  std::function<void(std::vector<std::string>& parts)> processLocKey;
};

class TabExport {
 public:
  using Row = std::vector<std::string>;  // may be shorter than the header
  using Texts = NiceDictionary<std::string, std::string>;
  using XmlExporter = std::function<void(const std::string& name, const std::string& xml)>;

  // `source` is noted in the files. The format must outlive this object.
  TabExport(const TabFormat& format, std::string source, const Row& header, XmlExporter exporter);

  // The header must have both columns; the others are up to the tab.
  bool HasElements() const { return elementColumn_ >= 0; }
  bool HasIds() const { return idColumn_ >= 0; }

  // Hands a file on once the next one starts. Throws where a row doesn't fit, and must not be used any more then.
  void Read(const Row& row);
  // Hands on the last file.
  void Finish();

  // By language, only those that the game takes from the spreadsheets.
  const std::map<std::string, Texts>& TextsByLanguage() const { return texts_; }

 private:
  struct Level {
    std::string element, id;
  };

  void Close(const std::string& name);
  void StartFile(const Row& row);
  void FinishFile();
  void AddAttributes(const Row& row);
  void AddTexts(const Row& row);
  void Indent() { xml_.append(2 * (levels_.size() + 1), ' '); }
  // The row's part of a key: its id, or its element where it has none.
  std::string IdOf(const Row& row) const;

  const TabFormat& format_;
  std::string source_;
  Row header_;
  XmlExporter exporter_;
  int elementColumn_, idColumn_;
  int attributeTextColumn_ = -1;  // written as the attribute "texten"

  std::string fileName_, xml_;  // no name: no file was started yet
  std::vector<Level> levels_;   // the open ones, the root first
  int items_ = 0;
  std::map<std::string, Texts> texts_;
};

}  // namespace corvantis
