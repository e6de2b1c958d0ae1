/*
 * Builds one JSON document from the files and folders under the design folder, and converts that
 * document to and from its packed form. The constructor walks the folder in sorted order and takes
 * each section from a single file or, through ReadFolder, from a folder whose files are merged
 * entry by entry. ReadFolder also records which file each entry came from, and FileOf later
 * answers from that record. Pack and Unpack both use the same scrambler setting, so bytes packed
 * under one setting need the same one to be read back.
 */
#include "design/content/DesignFiles.h"

#include "design/Codecs.h"
#include "design/RawNodeExtension.h"
#include "design/Settings.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <filesystem>
#include <vector>

namespace game {
namespace {

// Relative to the resource root. Sorted adds the root for listing, while ReadNode passes the
// relative name on.
constexpr std::string_view Folder = "design/";

/// By name, so that every machine packs the same document. Editor backup files are skipped.
std::vector<std::filesystem::path> Sorted(const std::string& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / folder)) {
        if (file.is_directory() || file.path().extension() == ".json") files.push_back(file.path());
    }
    // The order in which a directory iterator yields files is unspecified, so without this the
    // order of sections and entries could differ between machines.
    std::ranges::sort(files);
    return files;
}

}  // namespace

DesignFiles::DesignFiles() {
    for (const std::filesystem::path& path : Sorted(std::string(Folder))) {
        const std::string section = path.stem();
        // A folder "items" and a file "items.json" both have the stem "items", so the second one
        // found stops the load instead of replacing the first.
        if (_document->Contains(section)) {
            throw std::runtime_error("the section \"" + section + "\" has both a file and a folder");
        }
        if (std::filesystem::is_directory(path)) {
            ReadFolder(section);
        } else {
            // No entry with an empty id is recorded for this section, so FileOf falls back to the
            // plain name, such as "design/items.json".
            _document->Set(section, ReadNode(FileOf(section, "")));
        }
    }
}

void DesignFiles::ReadFolder(const std::string& section) {
    const NodePtr entries = JsonNode::Make();
    _document->Set(section, entries);
    for (const std::filesystem::path& path : Sorted(std::string(Folder) + section)) {
        const std::string file = std::string(Folder) + section + "/" + path.filename().string();
        const NodePtr part = ReadNode(file);
        for (const JsonEntry& entry : *part) {
            const std::string id(entry.Key());
            // An id may occur in one file of the folder only. The check comes before Set, so
            // FileOf still names the file that had it first.
            if (entries->Contains(id)) {
                throw std::runtime_error(file + ": \"" + id + "\" is also in " + FileOf(section, id));
            }
            entries->Set(id, entry.Value());
            _files[{section, id}] = file;
        }
    }
}

NodePtr DesignFiles::ReadNode(const std::string& file) {
    return AtPlace(file, [&] {
        const auto text = Resources::Text(file);
        // A missing file and a text that holds no node both end as null and give the same error,
        // which AtPlace prefixes with the file name.
        const NodePtr node = text ? ParseJson(*text).AsNode() : nullptr;
        if (!node) throw std::runtime_error("there is no section in this file");
        return node;
    });
}

std::string DesignFiles::FileOf(std::string_view section, std::string_view id) const {
    const auto file = _files.find({std::string(section), std::string(id)});
    return file == _files.end() ? std::string(Folder) + std::string(section) + ".json" : file->second;
}

std::string DesignFiles::Pack() const {
    return Codecs::CryptSourceReferences(WriteJson(_document), Settings::DesignScrambler());
}

std::string DesignFiles::Unpack(std::string bytes) {
    const std::string text = Codecs::GetSourceReferences(std::move(bytes), Settings::DesignScrambler());
    return WriteJson(ParseJson(text), JsonStyle::Readable);
}

}  // namespace game
