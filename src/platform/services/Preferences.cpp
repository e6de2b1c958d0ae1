/*
 * Keeps key-value settings in a JSON node that is read once on construction and written back as a
 * whole by Flush. Setters and deletions change only the node and mark it as changed; getters
 * return the caller's fallback rather than convert a value of another type.
 */
#include "platform/services/Preferences.h"

#include "platform/base/Log.h"
#include "platform/base/SafeFile.h"
#include "platform/resources/Resources.h"

#include <limits>

namespace platform {
namespace {

NodePtr Load(const std::filesystem::path& file) {
    const std::optional<std::string> text = ReadFile(file);
    if (!text) return JsonNode::Make();
    try {
        if (NodePtr values = ParseJson(*text).AsNode()) return values;
        // Caught just below, so JSON that holds no values is set aside like text that does not
        // parse.
        throw JsonError("holds no values");
    } catch (const JsonError& error) {
        const std::string backup = file.string() + ".broken";
        std::error_code failed;
        std::filesystem::rename(file, backup, failed);
        LogWarning("the preferences start empty, " + file.string() + " cannot be read: " + error.what() +
                   (failed ? "" : "; it is kept as " + backup));
        return JsonNode::Make();
    }
}

}  // namespace

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)), _values(Load(_file)) {}

int Preferences::GetInt(std::string_view key, int fallback) const {
    const JsonValue* value = _values->Find(key);
    if (!value || value->GetKind() != JsonValue::Kind::Integer) return fallback;
    const int64_t number = value->AsInteger();
    // A stored 3000000000 does not fit a 32-bit int and gives the fallback instead of a truncated
    // number.
    return std::in_range<int>(number) ? static_cast<int>(number) : fallback;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) const {
    const JsonValue* value = _values->Find(key);
    return std::string(value && value->GetKind() == JsonValue::Kind::Text ? value->AsText() : fallback);
}

void Preferences::SetInt(std::string_view key, int value) {
    _values->Set(key, value);
    _changed = true;
}

void Preferences::SetString(std::string_view key, std::string_view value) {
    _values->Set(key, value);
    _changed = true;
}

bool Preferences::Contains(std::string_view key) const { return _values->Contains(key); }

void Preferences::Delete(std::string_view key) {
    _values->Remove(key);
    _changed = true;
}

void Preferences::DeleteAll() {
    _values->Clear();
    _changed = true;
}

bool Preferences::Flush() {
    // A failed write leaves `_changed` set, so the next Flush tries again; without changes the
    // file is not touched and the result is true.
    if (_changed) _changed = !ReplaceFile(_file, WriteJson(_values, JsonStyle::Readable));
    return !_changed;
}

}  // namespace platform
