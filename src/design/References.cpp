/*
 * Downloads the design document, unpacks it and builds the sections from it in their declared
 * order. Load picks a starting URL and calls Download, whose callbacks lead to OnBytes or
 * OnFailed; a failed download, unpacking or build moves on to the next URL after a growing pause.
 * CreateReference either leaves all registered sections built and raises OnLoad, or clears them
 * and throws. The failure count and URL index are shared by these steps and start afresh with each
 * Load.
 */
#include "design/References.h"

#include "design/Codecs.h"
#include "design/GameContext.h"
#include "design/IDownloads.h"
#include "design/IdReferences.h"
#include "design/Settings.h"
#include "platform/base/Log.h"
#include "platform/base/random/Random.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace game {
namespace {

// A short network outage must not abort start-up when there is a single URL.
constexpr int FewestAttempts = 3;
constexpr float MaxPause = 8;  // seconds

/// A final line feed is followed by an empty line.
std::vector<std::string> SplitLines(std::string_view text) {
    // "a\nb" gives two lines and an empty text none. A carriage return stays part of its line.
    std::vector<std::string> lines;
    for (const auto line : std::views::split(text, '\n')) lines.emplace_back(line.begin(), line.end());
    return lines;
}

/// Null when the bytes are not valid design data.
NodePtr Unpack(const std::string& bytes) {
    NodePtr document;
    try {
        document = ParseJson(Codecs::GetSourceReferences(bytes, Settings::DesignScrambler())).AsNode();
    } catch (const std::exception&) {
        // Reported below, like a null document.
    }
    if (!document) LogWarning("error: parse json");
    return document;
}

/// The game goes on, since play may never reach the entry. Assets report themselves when they are loaded.
void WarnOfDeadIds(IdReferences& references, const NodePtr& document) {
    // Answers true for the asset places and gives no answer for others.
    const auto skipAssets = [](const std::string&, std::string_view place) -> std::optional<bool> {
        constexpr std::string_view assets[] = {"sprites", "templates", "sounds", "files", "terms"};
        if (std::ranges::count(assets, place) > 0) return true;
        return {};
    };
    constexpr size_t MaxLines = 20;
    // With 25 dead ids, 20 are logged, followed by one line with the total.
    const auto lines = IdReferences::Describe(document, references.FindDead(document, skipAssets));
    for (size_t i = 0; i < std::min(lines.size(), MaxLines); ++i) LogWarning("design data: " + lines[i]);
    if (lines.size() > MaxLines)
        LogWarning("design data: " + std::to_string(lines.size()) + " dead ids in all");
}

}  // namespace

// The section members exist by now, so the function can give them their builders. Build does
// nothing for a section left without one.
References::References(void (*registerSections)(References&)) {
    if (registerSections) registerSections(*this);
}

const References& References::Instance() { return GameContext::Current().Design(); }

void References::Load(IDownloads& downloads, std::vector<std::string> referenceUrls) {
    LogWarning("startLoad ");
    if (const auto names = Resources::Text("names.txt")) Names = SplitLines(*names);
    _downloads = &downloads;
    _referenceUrls = std::move(referenceUrls);
    _failures = 0;
    if (_referenceUrls.empty()) {
        LogWarning("load reference error: there is no address");
        // Returns before Download, which indexes the list of URLs; no retry follows here.
        return OnLoadFailed.Raise();
    }
    _countRef = Random::Shared().Int(0, static_cast<int>(_referenceUrls.size()));
    Download();
}

void References::Download() {
    // A reply can arrive after this object is gone, so the callbacks hold a handle and test it
    // before use.
    const Handle<References> self = this;
    // The fifth failure would give 16 seconds and is capped at 8, as are all later ones.
    const float pause = _failures == 0 ? 0 : std::min(std::ldexp(0.5f, _failures), MaxPause);  // 1, 2, 4, 8
    _downloads->SendGetDownloadBytesRequest(
        pause, _referenceUrls[_countRef],
        [self](const std::string* bytes) {
            if (self && bytes) self->OnBytes(*bytes);
        },
        [self](const std::string& error) {
            if (!self || error.empty()) return;
            LogWarning("load reference error: " + error);
            self->OnFailed();
        },
        true);  // the first attempt too: the queue counts a pause from its previous request
}

void References::OnBytes(const std::string& bytes) {
    Log(std::to_string(bytes.size()));
    const NodePtr document = Unpack(bytes);
    if (!document) return OnFailed();
    try {
        CreateReference(document);
    } catch (const std::exception& error) {
        LogWarning("load reference error: " + std::string(error.what()));
        OnFailed();
    }
}

void References::OnFailed() {
    ++_failures;
    _countRef = (_countRef + 1) % _referenceUrls.size();
    // With one URL the third failure is the first to raise the event, with five URLs the fifth.
    // The count is not reset here, so later failures pass the test too.
    if (_failures >= std::max<int>(FewestAttempts, static_cast<int>(_referenceUrls.size()))) {
        OnLoadFailed.Raise();
    }
    Download();
}

void References::CreateReference(NodePtr document) {
    // Set before the loop, because GetNode reads from it.
    _repositories = std::move(document);
    IdReferences links;
    try {
        // The watch must be in place before the first section is built, so that the reads made by
        // the builders reach `links`.
        RawNodeExtension::SetWatch(&links);
        for (ReferenceSection* section : _sections) {
            // Runs for unregistered sections too, so a document that lacks any declared section is
            // rejected. It stays outside AtPlace because its own error already names the key.
            const NodePtr node = GetNode(section->Key());
            AtPlace(section->Key(), [&] { section->Build(node); });
        }
        RawNodeExtension::SetWatch(nullptr);
        // Cycles can be sought only after the last section, when the links are complete. One cycle
        // rejects the document, whereas dead ids only warn.
        const std::vector<ExternalLinks::Cycle> cycles = links.FindCycles(_repositories);
        if (!cycles.empty()) throw JsonError("reference cycle: " + cycles.front().path);
    } catch (...) {
        // `links` is a local object, so the watch must be removed before the exception leaves this
        // function and destroys it.
        RawNodeExtension::SetWatch(nullptr);
        // Sections built before the error are dropped as well, so that no table of a rejected
        // document remains readable.
        for (ReferenceSection* section : _sections) section->Clear();
        _repositories = nullptr;
        throw;
    }
    WarnOfDeadIds(links, _repositories);
    OnLoad.Raise();
}

NodePtr References::GetNode(std::string_view key) const {
    if (_repositories && !_repositories->Contains(key)) Log("trovn_" + std::string(key));
    return RawNodeExtension::GetNode(_repositories, key);
}

NodePtr References::EmptySave() const {
    const NodePtr save = GetNode("player");
    // GetNode passes a null section through, so an error from the copy needs the section name
    // added here.
    return AtPlace("player", [&] { return save->Copy(); });
}

}  // namespace game
