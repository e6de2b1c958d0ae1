#include "app/save/SaveRing.h"

#include "design/Codecs.h"
#include "platform/base/random/Random.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <cerrno>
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

/// The earliest possible time for a file that is missing or empty.
fs::file_time_type WriteTime(const fs::path& file) {
    std::error_code error;
    return fs::is_empty(file, error) ? fs::file_time_type::min() : fs::last_write_time(file, error);
}

}  // namespace

SaveRing::SaveRing(fs::path folder, FaultHandler onFault)
    : _folder(std::move(folder)), _onFault(std::move(onFault)) {
    if (ReadIndex(Index)) return;
    if (ReadIndex(PreviousIndex)) {
        // That index is one save behind.
        if (WriteTime(NextSlot()) > WriteTime(HeadSlot())) Rotate();
        return;
    }
    if (RebuildFromSlots()) _onFault("save_index", "no save index is usable; rebuilt it from the slot files");
    FillWithNewSlots();
    WriteIndex();
}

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
        if (name.starts_with(SlotPrefix) && name.ends_with(SlotSuffix) && Decode(ReadFile(file).value_or("")))
            slots.emplace_back(WriteTime(file), name);
    }
    if (slots.empty()) return false;
    std::ranges::sort(slots, std::greater());
    slots.resize(std::min(slots.size(), MaxSave));

    _queue.assign(slots.size(), "");
    FillWithNewSlots();
    // Head, new slots, then the older saves from oldest to newest.
    _queue.erase(_queue.begin() + 1, _queue.begin() + std::ssize(slots));
    _queue.front() = slots.front().second;
    for (size_t i = slots.size() - 1; i > 0; --i) _queue.push_back(slots[i].second);
    return true;
}

void SaveRing::FillWithNewSlots() {
    Random random;
    for (int i = 0; _queue.size() < MaxSave; ++i) {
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

NodePtr SaveRing::ReadNewest() const {
    for (size_t age = 0; age < MaxSave; ++age) {
        const std::string& name = _queue[(MaxSave - age) % MaxSave];
        const std::string content = ReadFile(PathOf(name)).value_or("");
        const NodePtr document = Decode(content);
        // A ring that was never written is empty throughout, and that is no fault.
        if (document ? age > 0 : !content.empty())
            _onFault("save_slot",
                     (document ? "fell back to the older save " : "cannot decode the save ") + name);
        if (document) return document;
    }
    return nullptr;
}

std::string SaveRing::Encode(std::string_view json) { return Codecs::Base64Encode(Codecs::Compress(json)); }

std::string SaveRing::DecodeText(std::string_view content) {
    const std::string bytes = Codecs::Base64Decode(content).value_or("");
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
