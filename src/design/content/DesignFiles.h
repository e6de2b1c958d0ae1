#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <map>
#include <string>
#include <string_view>
#include <utility>

namespace game {

/// The design data as people write it: `content/design/SECTION.json`, and for a large section a folder
/// `content/design/SECTION/` of files, each with some of the entries. Read by the packer, the local server
/// and the tests; the game gets the packed document only.
class DesignFiles {
 public:
    /// Reads all of them. An error names its file.
    DesignFiles();

    /// {section: {id: entry}}
    const NodePtr& Document() const { return _document; }
    /// The file of an entry, as a path below the content folder.
    std::string FileOf(std::string_view section, std::string_view id) const;

    /// The packed bytes that the server serves.
    std::string Pack() const;
    /// Unpacks such bytes to a readable document.
    static std::string Unpack(std::string bytes);

 private:
    void ReadFolder(const std::string& section);
    static NodePtr ReadNode(const std::string& file);

    NodePtr _document = JsonNode::Make();
    std::map<std::pair<std::string, std::string>, std::string> _files;  // for sections with a folder
};

}  // namespace game
