/*
 * Checks design data by building it and comparing what was read with what is written. Run first
 * records the place of each node in the document, then builds the sections while OnRead notes the
 * keys that are asked for, and afterwards looks for unread keys, dead ids and reference cycles.
 * The later steps rely on the maps filled by the earlier ones, so the order matters. Exceptions
 * from a build are caught per entry and become report lines, which are collected in a sorted set.
 */
#include "design/content/DesignCheck.h"

#include "design/GameContext.h"
#include "design/IdReferences.h"
#include "design/References.h"
#include "design/content/DesignFiles.h"
#include "platform/resources/Resources.h"
#include "platform/services/Localisation.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <utility>

namespace game {
namespace {

using Texts = std::set<std::string, std::less<>>;

std::string Quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }

// A folder of that name does not count as the asset.
bool IsFile(const std::string& path) {
    const auto file = Resources::Locate(path);
    return file && std::filesystem::is_regular_file(*file);
}

// Acts as the clock and the watcher of its own build. An object is good for one Run, since the
// maps and errors are never cleared.
class Check : IdReferences, ITsNow {
 public:
    Check(const DesignFiles& files, void (*registerSections)(References&))
        : _files(files), _document(files.Document()), _design(registerSections) {
        _context.SetDesign(&_design);
        _context.SetTsNow(this);
        _design.Open(_document);
    }

    std::vector<std::string> Run() {
        CheckSectionNames();
        // Must come before CheckKeys, which looks up the place of a node with at() and would throw
        // for one that is not recorded.
        for (const JsonEntry& section : *_document) Locate(section.Value(), PlaceOf(section.Key()));
        Build();
        // Waits until everything is built, because a later section may read keys in the nodes of
        // an earlier one.
        for (const std::string& section : _built) CheckKeys(*_document->Find(section));
        CheckIds();
        for (const Cycle& cycle : FindCycles(_document)) {
            Report({{cycle.section, cycle.id}, cycle.id}, "reference cycle: " + cycle.path);
        }
        return {_errors.begin(), _errors.end()};
    }

 private:
    using Entry = std::pair<std::string, std::string>;  // a section and an id, which is empty for the section

    struct Place {
        Entry entry;
        std::string path;  // to a node, from the id on
    };

    void OnRead(const JsonNode& node, std::string_view key) override { _read[&node].emplace(key); }
    // A constant, so that the outcome does not depend on when the check runs.
    double Now() const override { return 1; }

    static Place PlaceOf(std::string_view section) { return {{std::string(section), ""}, ""}; }

    // Equal lines merge in the set. Section "rewards", id "a" and path "a: rewards[1]" give
    // "design/rewards.json: a: rewards[1]: " and the error.
    void Report(const Place& place, const std::string& error) {
        const auto& [section, id] = place.entry;
        _errors.insert(_files.FileOf(section, id) + ": " + (place.path.empty() ? "" : place.path + ": ") +
                       error);
    }

    void CheckSectionNames() {
        Texts known(std::begin(References::RawSections), std::end(References::RawSections));
        for (const ReferenceSection* section : _design.Sections()) known.emplace(section->Key());
        for (const std::string& section : known) {
            if (!_document->Contains(section)) Report(PlaceOf(section), "the section is missing");
        }
        for (const JsonEntry& section : *_document) {
            if (!known.contains(section.Key())) {
                Report(PlaceOf(section.Key()), "there is no section of this name");
            }
        }
    }

    // An empty path marks the section's own node, whose keys are ids. Below it the entry stays the
    // same and only the path grows: in rewards, the key a gives "a", its list "a: rewards", the
    // second element "a: rewards[1]". Plain values get no place.
    void Locate(const JsonValue& value, const Place& place) {
        if (value.GetKind() == JsonValue::Kind::List) {
            const ListPtr list = value.AsList();
            for (size_t i = 0; i < list->Size(); ++i) {
                Locate((*list)[i], {place.entry, place.path + "[" + std::to_string(i) + "]"});
            }
        } else if (value.GetKind() == JsonValue::Kind::Node) {
            const NodePtr node = value.AsNode();
            _places[node.Get()] = place;
            for (const JsonEntry& entry : *node) {
                const std::string key(entry.Key());
                const bool isId = place.path.empty();
                Locate(entry.Value(), {isId ? Entry(place.entry.first, key) : place.entry,
                                       isId ? key : place.path + ": " + key});
            }
        }
    }

    void Build() {
        RawNodeExtension::SetWatch(this);
        for (ReferenceSection* section : _design.Sections()) {
            // A missing section is skipped here, as CheckSectionNames has reported it.
            if (section->IsRegistered() && _document->Contains(section->Key())) BuildSection(*section);
        }
        for (const auto& [section, tryOut] : _design.Trials()) {
            if (!_document->Contains(section)) continue;
            // Marks a section as built even if it has only a trial, so that its keys are checked
            // as well.
            _built.emplace(section);
            for (const JsonEntry& entry : _design.GetNode(section)) {
                const std::string id(entry.Key());
                Try({std::string(section), id},
                    [&] { AtPlace(id, [&] { tryOut(id, entry.Value().AsNode()); }); });
            }
        }
        RawNodeExtension::SetWatch(nullptr);
    }

    /// Each entry is built alone, so that one error does not hide the next. The valid ones then form the
    /// section, which later sections read.
    void BuildSection(ReferenceSection& section) {
        const std::string key(section.Key());
        _built.insert(key);
        NodePtr node = _design.GetNode(key);
        if (section.IsTable()) {
            // Gathers the entries that build alone. One bad entry would otherwise abort the whole
            // table, and later sections could not read the good ones.
            const NodePtr sound = JsonNode::Make(node->Size());
            for (const JsonEntry& entry : *node) {
                const NodePtr alone = JsonNode::Make(1);
                alone->Set(entry.Key(), entry.Value());
                if (Try({key, std::string(entry.Key())}, [&] { section.Build(alone); })) {
                    sound->Set(entry.Key(), entry.Value());
                }
            }
            node = sound;
        }
        // A failure here is recorded under the empty id and makes CheckKeys pass over the whole
        // section; a failure in the loop above affects one entry.
        Try({key, ""}, [&] { section.Build(node); });
    }

    template <class Call>
    bool Try(const Entry& entry, Call call) {
        try {
            call();
            return true;
        } catch (const std::exception& error) {
            // The path stays empty because the message for an entry already begins with its id,
            // put there by AtPlace.
            Report({entry, ""}, error.what());
            _broken.insert(entry);
            return false;
        }
    }

    /// A node with no key read was iterated as a whole, or is kept to be read during play.
    void CheckKeys(const JsonValue& value) {
        if (value.GetKind() == JsonValue::Kind::List) {
            for (const JsonValue& element : value.AsList()) CheckKeys(element);
        } else if (value.GetKind() == JsonValue::Kind::Node) {
            const NodePtr node = value.AsNode();
            const Place& place = _places.at(node.Get());
            if (_broken.contains(place.entry)) return;  // it threw before reading all of its keys
            const auto read = _read.find(node.Get());
            for (const JsonEntry& entry : *node) {
                // Once one key of a node has been read, the others have to be read too:
                // {"type":"empty","ammount":2} is reported for "ammount". An unread key is not
                // followed further down, so it yields one line however much it contains.
                if (read == _read.end() || read->second.contains(entry.Key())) {
                    CheckKeys(entry.Value());
                } else {
                    Report(place, "unread key " + Quoted(entry.Key()));
                }
            }
        }
    }

    void CheckIds() {
        Localisation texts;
        texts.SetLanguage("English");
        // Tells whether an asset exists, or gives no answer for a kind of place it does not know.
        const auto hasAsset = [&](const std::string& name, std::string_view place) -> std::optional<bool> {
            if (place == "sprites") return IsFile("sprites/" + name + ".svg");
            if (place == "templates") return IsFile("templates/" + name + ".json");
            if (place == "sounds") return IsFile(name + ".json");
            if (place == "files") return IsFile(name);
            if (place == "terms") return texts.Contains(name);
            return {};
        };
        for (const auto& [node, error] : FindDead(_document, hasAsset)) {
            // An absent node that somebody read has no place.
            if (const auto place = _places.find(node); place != _places.end()) Report(place->second, error);
        }
    }

    // Not owned: the files have to outlive the check.
    const DesignFiles& _files;
    // Keeps alive the nodes whose addresses are the keys of _places and _read.
    NodePtr _document;
    GameContext _context;
    References _design;
    std::map<const JsonNode*, Place> _places;
    std::map<const JsonNode*, Texts> _read;
    std::set<std::string> _built;
    std::set<Entry> _broken;
    std::set<std::string> _errors;
};

}  // namespace

std::vector<std::string> CheckDesign(const DesignFiles& files, void (*registerSections)(References&)) {
    return Check(files, registerSections).Run();
}

}  // namespace game
