/*
 * Converts between lists of numbers in JSON and vectors. The readers fetch a list of floats and
 * hand it to ToVector, which checks its length; the readers of lists do this for each element
 * through ReadList. LoadVector3 looks at the length itself first, in order to return its fallback.
 */
#include "design/DesignVectors.h"

#include "design/RawNodeExtension.h"

namespace game {
namespace {

template <class Vector>
Vector ToVector(const std::vector<float>& numbers, std::string_view key) {
    // For a Vector3, two numbers are an error, while four pass and the fourth is dropped by the
    // loop below.
    if (std::ssize(numbers) < Vector::length()) {
        throw JsonError("\"" + std::string(key) + "\" needs " + std::to_string(Vector::length()) +
                        " numbers, found " + std::to_string(numbers.size()));
    }
    Vector vector;
    for (int i = 0; i < Vector::length(); ++i) vector[i] = numbers[i];
    return vector;
}

template <class Vector>
std::vector<Vector> ReadList(const NodePtr& node, std::string_view key) {
    const ListPtr list = Raw::GetObjectList(node, key);
    // Only a null list is an error; an empty one gives an empty result.
    if (!list) throw JsonError("\"" + std::string(key) + "\" is not a list");
    std::vector<Vector> vectors;
    for (int i = 0; i < static_cast<int>(list->Size()); ++i) {
        // AtPlace covers just the reading of the element, because the error from ToVector names
        // the key already.
        vectors.push_back(ToVector<Vector>(AtPlace(key, [&] { return Raw::GetFloatList(list, i); }), key));
    }
    return vectors;
}

}  // namespace

Vector2 ReadVector2(const NodePtr& node, std::string_view key) {
    return ToVector<Vector2>(Raw::GetFloatList(node, key), key);
}

Vector3 ReadVector3(const NodePtr& node, std::string_view key) {
    return ToVector<Vector3>(Raw::GetFloatList(node, key), key);
}

Vector3 LoadVector3(const NodePtr& node, std::string_view key, Vector3 fallback) {
    const std::vector<float> numbers = Raw::GetFloatList(node, key);
    // The fallback replaces a list that is too short; an error thrown by GetFloatList itself still
    // reaches the caller.
    return numbers.size() < 3 ? fallback : ToVector<Vector3>(numbers, key);
}

std::vector<Vector2> GetVector2List(const NodePtr& node, std::string_view key) {
    return ReadList<Vector2>(node, key);
}

std::vector<Vector3> ReadVector3List(const NodePtr& node, std::string_view key) {
    return ReadList<Vector3>(node, key);
}

std::vector<Vector4> ReadVector4List(const NodePtr& node, std::string_view key) {
    return ReadList<Vector4>(node, key);
}

ListPtr WriteVector3(Vector3 vector) {
    const ListPtr list = JsonList::Make(3);
    // The order x, y, z matches the indexes 0, 1, 2 that ToVector fills when the list is read
    // back.
    for (const float number : {vector.x, vector.y, vector.z}) list->Add(number);
    return list;
}

}  // namespace game
