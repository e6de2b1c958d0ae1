/*
 * Keeps the last saves in a fixed number of slot files, whose order is a queue written to an index
 * file. The front is the head, the newest save; the second entry is the next to be written, the
 * oldest or an empty one; the back is the save before the head. A commit rotates the queue by one:
 * A B C D becomes B C D A, with B just written. When the index or a slot is missing, the order is
 * rebuilt from the slots, first by the save times inside them.
 */
#include "app/save/SaveRing.h"

#include "design/Codecs.h"
#include "design/RawNodeExtension.h"
#include "platform/base/random/Random.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <cerrno>
#include <ranges>
#include <sstream>
#include <system_error>
#include <vector>

#include <fcntl.h>
#include <unistd.h>

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr const char* Index = "/asn.fdat";
constexpr const char* PreviousIndex = "/old_asn.fdat";
constexpr const char* TempIndex = "/tmp_asn.fdat";
constexpr std::string_view SlotPrefix = "/aforr";
constexpr std::string_view SlotSuffix = ".sdat";

/// Owner-only and without fsync, which would stall the frame. An index lost to a power cut is rebuilt from
/// the slots, and those are synced.
void WriteSmallFile(const fs::path& path, std::string_view text) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    errno = file < 0 ? errno : ENOSPC;  // a short write sets none
    const bool written = file >= 0 && write(file, text.data(), text.size()) == std::ssize(text);
    const int reason = errno;
    if (file >= 0) close(file);
    if (!written) throw std::system_error(reason, std::generic_category(), path.string());
}

bool IsMissing(const fs::path& file) {
    std::error_code error;
    return fs::status(file, error).type() == fs::file_type::not_found;
}

/// False also for a file that exists but cannot be read.
bool IsEmpty(const fs::path& file) {
    std::error_code error;
    // On an error file_size returns the largest value, which is not 0.
    return IsMissing(file) || fs::file_size(file, error) == 0;
}

double LastSaveTs(const NodePtr& document) {
    try {
        return Raw::GetDouble(Raw::TryGetNode(document, "player"), "last_save_ts", 0);
    } catch (const std::exception&) {
        return 0;  // whoever builds the game from it reports the fault
    }
}

}  // namespace

SaveRing::SaveRing(fs::path folder, FaultHandler onFault)
    : _folder(std::move(folder)), _onFault(std::move(onFault)) {
    const bool hasIndex = ReadIndex(Index) || ReadIndex(PreviousIndex);
    const auto isMissing = [this](const std::string& name) { return IsMissing(PathOf(name)); };
    if (hasIndex && std::ranges::none_of(_queue, isMissing)) return;
    // Judged before the rebuild replaces the queue: the head is empty while the save before it has
    // content. In a ring where nothing was saved both are empty, so nothing is lost.
    const bool isNewestLost = hasIndex && IsEmpty(HeadSlot()) && !IsEmpty(PathOf(_queue.back()));
    if (RebuildFromSlots()) {
        _onFault("save_index", "no save index is usable; rebuilt it from the slot files");
        if (isNewestLost) Rotate();  // an empty head, as Read expects it
    } else if (hasIndex) {
        return;  // nothing was ever saved
    } else {
        _queue.clear();
        FillWithNewSlots();
    }
    WriteIndex();
}

// Accepts only a full list. A line without the prefix is erased whole, because find returns npos;
// a path such as /old/folder/aforr1234560.sdat shrinks to /aforr1234560.sdat; a name with a
// further slash is dropped.
bool SaveRing::ReadIndex(const char* name) {
    _queue.clear();
    std::istringstream lines(ReadFile(PathOf(name)).value_or(""));
    for (std::string line; _queue.size() < MaxSave && std::getline(lines, line);) {
        // Old indexes hold full paths. Whatever is no plain slot name would write outside the folder.
        line.erase(0, line.find(SlotPrefix));
        if (line.ends_with(SlotSuffix) && line.rfind('/') == 0) _queue.push_back(line);
    }
    return _queue.size() == MaxSave;
}

bool SaveRing::RebuildFromSlots() {
    std::vector<std::pair<fs::file_time_type, std::string>> slots;
    std::error_code error;
    for (const fs::directory_entry& file : fs::directory_iterator(_folder, error)) {
        const std::string name = "/" + file.path().filename().string();
        if (name.starts_with(SlotPrefix) && name.ends_with(SlotSuffix))
            slots.emplace_back(fs::last_write_time(file, error), name);
    }
    std::ranges::sort(slots, std::greater());
    std::vector<std::string> names;
    for (const auto& [time, name] : slots) names.push_back(name);

    std::vector<Save> saves = ReadSlots(names);
    // Of more than a ring can hold, those that load.
    if (saves.size() > MaxSave)
        std::ranges::stable_partition(saves, [](const Save& save) { return save.document != nullptr; });
    saves.resize(std::min(saves.size(), MaxSave));
    if (saves.empty()) return false;
    _queue.clear();
    Arrange(saves);
    return true;
}

// Needs at least one save and at most MaxSave. Slots without a save go right behind the head, to
// be written first. In a ring of four with saves A, B, C, newest first, and an empty slot N, the
// queue becomes A N C B.
void SaveRing::Arrange(const std::vector<Save>& saves) {
    for (const Save& save : saves) std::erase(_queue, save.slot);
    FillWithNewSlots(MaxSave - saves.size());
    _queue.push_front(saves.front().slot);
    for (size_t i = saves.size() - 1; i > 0; --i) _queue.push_back(saves[i].slot);
}

// Fills the queue up to count entries in all. The counter i ends the name after six random digits,
// so names drawn in one call differ even when their files could not be created.
void SaveRing::FillWithNewSlots(size_t count) {
    Random random;
    for (int i = 0; _queue.size() < count; ++i) {
        std::string name;
        std::error_code error;
        do {  // a seeded run draws the names of its earlier rings
            name = std::string(SlotPrefix) + std::to_string(random.Int(150000, 999999)) + std::to_string(i);
            name += SlotSuffix;
        } while (fs::exists(PathOf(name), error));
        _queue.push_back(name);
        // A slot that cannot be created reads as empty, and its first save reports the fault.
        const int file = open(PathOf(name).c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
        if (file >= 0) close(file);
    }
}

void SaveRing::WriteIndex() const {
    std::string text;
    for (const std::string& name : _queue) text += (text.empty() ? "" : "\n") + name;
    try {
        // The new index is complete before it takes the name. If the run ends between the two
        // renames, the previous index still stands, one commit behind, and Read finds the newer
        // save by its time.
        WriteSmallFile(PathOf(TempIndex), text);
        fs::remove(PathOf(PreviousIndex));
        if (fs::exists(PathOf(Index))) fs::rename(PathOf(Index), PathOf(PreviousIndex));
        fs::rename(PathOf(TempIndex), PathOf(Index));
    } catch (const std::system_error& error) {
        _onFault("save_current_file", error.what());
    }
}

void SaveRing::Rotate() { std::ranges::rotate(_queue, _queue.begin() + 1); }

void SaveRing::Commit() {
    Rotate();
    WriteIndex();
}

void SaveRing::Reset() {
    _queue.clear();
    FillWithNewSlots();
    WriteIndex();
}

std::vector<SaveRing::Save> SaveRing::ReadSlots(const std::vector<std::string>& newestFirst) const {
    std::vector<Save> saves;
    double time = 0;
    // Goes from the oldest to the newest, so that an unreadable slot takes the time of the
    // readable one before it, or 0. With A unreadable, B at 200 and C at 100, A also gets 200, and
    // the stable sort keeps A, B, C.
    for (const std::string& name : newestFirst | std::views::reverse) {
        if (IsEmpty(PathOf(name))) continue;
        const NodePtr document = Decode(ReadFile(PathOf(name)).value_or(""));
        if (document) {
            time = LastSaveTs(document);
        } else {
            _onFault("save_slot", "cannot read the save " + name);
        }
        saves.push_back({name, document, time});
    }
    std::ranges::reverse(saves);
    std::ranges::stable_sort(saves, std::greater(), &Save::time);
    return saves;
}

std::vector<SaveRing::Save> SaveRing::Read() const {
    std::vector<std::string> names{_queue.front()};
    names.insert(names.end(), _queue.rbegin(), _queue.rend() - 1);
    std::vector<Save> saves = ReadSlots(names);
    if (saves.empty() || saves.front().slot == _queue.front()) return saves;
    // The first save of a new ring lies behind an empty head until the index is written.
    if (!IsEmpty(HeadSlot()) || PathOf(saves.front().slot) == NextSlot()) {
        _onFault("save_slot", "the save index is behind: the newest save is " + saves.front().slot);
    } else {
        _onFault("save_slot", "the newest save " + _queue.front() + " is empty");
        // Stands for the lost save, with the time of the next one, so that the caller sees that
        // something was passed over.
        saves.insert(saves.begin(), {_queue.front(), nullptr, saves.front().time});
    }
    return saves;
}

NodePtr SaveRing::ReadNewest() const {
    for (const Save& save : Read()) {
        if (save.document) return save.document;
    }
    return nullptr;
}

// The refused saves at the front number taken, which must be less than the number of saves, since
// one has to become the head. The refused ones leave the ring under another name and new empty
// slots replace them.
void SaveRing::Continue(const std::vector<Save>& saves, size_t taken) {
    if (taken == 0 && saves.front().slot == _queue.front()) return;
    for (size_t i = 0; i < taken; ++i) {
        std::error_code error;
        fs::rename(PathOf(saves[i].slot), PathOf(saves[i].slot + ".broken"), error);
        std::erase(_queue, saves[i].slot);
    }
    Arrange({saves.begin() + static_cast<std::ptrdiff_t>(taken), saves.end()});
    WriteIndex();
}

std::string SaveRing::Encode(std::string_view json) { return Codecs::Base64Encode(Codecs::Compress(json)); }

std::string SaveRing::DecodeText(std::string_view content) {
    const std::string bytes = Codecs::Base64Decode(content).value_or("");
    // Bytes that do not decompress are returned as they are, so a slot with plain JSON in Base64
    // loads too.
    return Codecs::Decompress(bytes).value_or(bytes);
}

NodePtr SaveRing::Decode(std::string_view content) {
    try {
        return ParseJson(DecodeText(content)).AsNode();
    } catch (const JsonError&) {
        return nullptr;
    }
}

}  // namespace game
