#include "design/content/DesignCheck.h"

#include "design/ExternalLinks.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "design/content/DesignFiles.h"
#include "design/content/IReadWatch.h"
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

/// Splits off the text's first token, up to the separator.
std::string_view TakePart(std::string_view& text, std::string_view separator) {
    const size_t end = std::min(text.find(separator), text.size());
    const std::string_view part = text.substr(0, end);
    text.remove_prefix(std::min(end + separator.size(), text.size()));
    return part;
}

std::vector<std::string> SplitPlaces(std::string_view text) {
    std::vector<std::string> places;
    while (!text.empty()) places.emplace_back(TakePart(text, " or "));
    return places;
}

/// The keys of all nodes that a path such as "characters.*.stats" leads to. A list stands for each of its
/// elements.
void CollectIds(const JsonValue& value, std::string_view path, Texts& ids) {
    if (value.GetKind() == JsonValue::Kind::List) {
        for (const JsonValue& element : value.AsList()) CollectIds(element, path, ids);
    }
    if (value.GetKind() != JsonValue::Kind::Node) return;
    const bool isThere = path.empty();
    const std::string_view step = TakePart(path, ".");
    for (const JsonEntry& entry : value.AsNode()) {
        if (isThere) {
            ids.emplace(entry.Key());
        } else if (step == "*" || step == entry.Key()) {
            CollectIds(entry.Value(), path, ids);
        }
    }
}

bool IsFile(const std::string& path) {
    const auto file = Resources::Locate(path);
    return file && std::filesystem::is_regular_file(*file);
}

class Check : IReadWatch, ITsNow {
 public:
    Check(const DesignFiles& files, void (*registerSections)(References&))
        : _files(files), _document(files.Document()), _design(registerSections) {
        _context.SetDesign(&_design);
        _context.SetTsNow(this);
        _design.Open(_document);
    }

    std::vector<std::string> Run() {
        CheckSectionNames();
        for (const JsonEntry& section : *_document) Locate(section.Value(), PlaceOf(section.Key()));
        Build();
        for (const std::string& section : _built) CheckKeys(*_document->Find(section));
        for (const Name& name : _names) CheckName(name);
        for (const ExternalLinks::Cycle& cycle : _externals.FindCycles(_document)) {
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
    struct Name {
        const JsonNode* node;
        std::string key;
        std::string name;
        std::string places;
    };

    void OnRead(const JsonNode& node, std::string_view key) override { _read[&node].emplace(key); }
    void OnName(const JsonNode& node, std::string_view key, std::string_view name,
                std::string_view places) override {
        _names.push_back({&node, std::string(key), std::string(name), std::string(places)});
        _externals.OnName(node, key, name, places);
    }
    void OnDeclare(std::string_view name, std::string_view place) override {
        _ids[std::string(place)].emplace(name);
    }
    double Now() const override { return 1; }

    static Place PlaceOf(std::string_view section) { return {{std::string(section), ""}, ""}; }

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
            if (section->IsRegistered() && _document->Contains(section->Key())) BuildSection(*section);
        }
        for (const auto& [section, tryOut] : _design.Trials()) {
            if (!_document->Contains(section)) continue;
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
        Try({key, ""}, [&] { section.Build(node); });
    }

    template <class Call>
    bool Try(const Entry& entry, Call call) {
        try {
            call();
            return true;
        } catch (const std::exception& error) {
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
                if (read == _read.end() || read->second.contains(entry.Key())) {
                    CheckKeys(entry.Value());
                } else {
                    Report(place, "unread key " + Quoted(entry.Key()));
                }
            }
        }
    }

    void CheckName(const Name& name) {
        const auto place = _places.find(name.node);
        if (place == _places.end()) return;  // an absent node that somebody read
        const bool exists = std::ranges::any_of(
            SplitPlaces(name.places), [&](const std::string& where) { return Exists(name.name, where); });
        if (!exists) {
            Report(place->second, Quoted(name.key) + ": " + Quoted(name.name) + " is not in " + name.places);
        }
    }

    bool Exists(const std::string& name, const std::string& place) {
        if (place == "sprites") return IsFile("sprites/" + name + ".svg");
        if (place == "templates") return IsFile("templates/" + name + ".json");
        if (place == "sounds") return IsFile(name + ".json");
        if (place == "files") return IsFile(name);
        auto known = _ids.find(place);
        if (known == _ids.end()) {
            known = _ids.emplace(place, Texts()).first;
            if (place == "terms") {
                Localisation texts;
                texts.SetLanguage("English");
                for (const std::string& term : texts.Terms()) known->second.insert(term);
            } else {
                CollectIds(_document, place, known->second);
            }
        }
        return known->second.contains(name);
    }

    const DesignFiles& _files;
    NodePtr _document;
    GameContext _context;
    References _design;
    std::map<const JsonNode*, Place> _places;
    std::map<const JsonNode*, Texts> _read;
    std::vector<Name> _names;
    std::map<std::string, Texts> _ids;  // by place
    std::set<std::string> _built;
    std::set<Entry> _broken;
    ExternalLinks _externals;
    std::set<std::string> _errors;
};

}  // namespace

std::vector<std::string> CheckDesign(const DesignFiles& files, void (*registerSections)(References&)) {
    return Check(files, registerSections).Run();
}

}  // namespace game
