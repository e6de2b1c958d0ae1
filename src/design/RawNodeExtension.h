#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/json/Json.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class IReadWatch;

/// Typed reads from a parsed document: design data, saves, server replies. Design data is sparse, so the
/// defaults are part of its format. A key that is present always wins over the default; a value that does not
/// fit is an error that names the key, never a silent default.
///
/// A value is converted to what the caller asks for: the text "5", 5 and 5.0 all read as the integer 5,
/// rounding is half to even, and null reads as 0 or false. Nodes and lists are returned by reference, typed
/// lists as copies.
class RawNodeExtension {
 public:
    static int32_t GetInt(const NodePtr& node, std::string_view key, int32_t absent);
    static int64_t GetLong(const NodePtr& node, std::string_view key, int64_t absent);
    static float GetFloat(const NodePtr& node, std::string_view key, float absent);
    static double GetDouble(const NodePtr& node, std::string_view key, double absent);
    static bool GetBool(const NodePtr& node, std::string_view key, bool absent);
    static std::string GetString(const NodePtr& node, std::string_view key, std::string_view absent);

    /// A new empty node when absent, which the parent does not hold; null for null.
    static NodePtr TryGetNode(const NodePtr& node, std::string_view key);
    /// Throws when absent; null for null.
    static NodePtr GetNode(const NodePtr& node, std::string_view key);
    static ListPtr GetArray(const NodePtr& node, std::string_view key);
    /// A new empty list when absent, null for a value that is not a list.
    static ListPtr GetObjectList(const NodePtr& node, std::string_view key);

    // Empty when absent; one element that does not fit fails the whole read.
    static std::vector<NodePtr> GetNodeList(const NodePtr& node, std::string_view key);
    static std::vector<int32_t> GetIntList(const NodePtr& node, std::string_view key);
    static std::vector<int64_t> GetLongList(const NodePtr& node, std::string_view key);
    static std::vector<float> GetFloatList(const NodePtr& node, std::string_view key);
    static std::vector<double> GetDoubleList(const NodePtr& node, std::string_view key);
    static std::vector<bool> GetBoolList(const NodePtr& node, std::string_view key);
    static std::vector<uint8_t> GetByteList(const NodePtr& node, std::string_view key);
    static std::vector<std::string> GetStringList(const NodePtr& node, std::string_view key);

    // The same for an element of a list; "absent" is an index outside it.
    static int32_t GetInt(const ListPtr& list, int index, int32_t absent);
    static std::string GetString(const ListPtr& list, int index, std::string_view absent);
    static NodePtr TryGetNode(const ListPtr& list, int index);
    static NodePtr GetNode(const ListPtr& list, int index);
    static ListPtr GetArray(const ListPtr& list, int index);
    static std::vector<int32_t> GetIntList(const ListPtr& list, int index);
    static std::vector<float> GetFloatList(const ListPtr& list, int index);
    static std::vector<std::string> GetStringList(const ListPtr& list, int index);

    static Vector3 GetVector3(const std::vector<float>& floats);

    // Strings that refer to something. They are read like any other, empty when absent; the strict check
    // reports those whose target does not exist.

    /// An id of a section, "effects", or of what its entries hold, "characters.*.stats", or of one of several
    /// places, "effects or states". It has to name something.
    static std::string GetId(const NodePtr& node, std::string_view key, std::string_view section);
    static std::vector<std::string> GetIdList(const NodePtr& node, std::string_view key,
                                              std::string_view section);
    /// The child node under the key, whose own keys are the ids. Like TryGetNode.
    static NodePtr TryGetNodeById(const NodePtr& node, std::string_view key, std::string_view section);
    /// A name that no section lists and that this node introduces: `GetId` finds it in `place`.
    static std::string GetDeclaredId(const NodePtr& node, std::string_view key, std::string_view place);
    // These may stay empty and name nothing.
    static std::string TryGetId(const NodePtr& node, std::string_view key, std::string_view section);
    static std::string GetTerm(const NodePtr& node, std::string_view key);
    static std::string GetSprite(const NodePtr& node, std::string_view key);
    static std::string GetTemplate(const NodePtr& node, std::string_view key);
    /// The path of a recipe, "sounds/swing".
    static std::string GetSound(const NodePtr& node, std::string_view key);

    /// Null removes the watch.
    static void SetWatch(IReadWatch* watch);

    /// The conversion behind all of these, for bool, the integers, float, double and std::string.
    template <class T>
    static T Convert(const JsonValue& value);
};

/// What the code that reads design data calls it.
using Raw = RawNodeExtension;

/// Runs `call` and prefixes any exception with `place`, so that an error deep in the design data carries its
/// whole path.
template <class Call>
auto AtPlace(std::string_view place, Call&& call) {
    try {
        return call();
    } catch (const std::exception& error) {
        throw JsonError(std::string(place) + ": " + error.what());
    }
}

/// The same for an entry of a section. The text is built only for an error, so hot paths may use it.
template <class Call>
auto AtPlace(std::string_view section, std::string_view id, Call&& call) {
    return AtPlace(section, [&] { return AtPlace(id, call); });
}

}  // namespace game
