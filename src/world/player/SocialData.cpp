/*
 * Holds the fields of one linked account, loads and saves them under prefixed keys, and tells
 * listeners about changes. UpdateData in each subclass picks the values out of the service's own
 * node format and hands them to the virtual setters. These store the value and raise OnChanged,
 * and some also raise the name or photo event that SocialConnect listens to. No UpdateData touches
 * the uid, which has to be set through SetUid.
 */
#include "world/player/SocialData.h"

#include "design/RawNodeExtension.h"

namespace game {
namespace {

std::string Read(const NodePtr& node, std::string_view key) { return Raw::GetString(node, key, ""); }

}  // namespace

// The prefix can be moved last because _prefix is declared after the other fields, so it is
// initialized after the keys were built from it. Moving its declaration up would break the reads.
SocialData::SocialData(std::string prefix, const NodePtr& save)
    : _uid(Read(save, prefix + "id")),
      _name(Read(save, prefix + "name")),
      _photoUrl(Read(save, prefix + "photo")),
      _prefix(std::move(prefix)) {}

// Stores before raising, so a listener that reads the record sees the new value. Equal values are
// not filtered out. With prefix "fb_" and key "name", listeners get "fb_name".
void SocialData::Change(std::string& field, std::string_view key, const std::string& value) {
    field = value;
    OnChanged.Raise(_prefix + std::string(key), value);
}

void SocialData::SetUid(const std::string& uid) { Change(_uid, "id", uid); }

void SocialData::SetName(const std::string& name) {
    Change(_name, "name", name);
    OnChangeName.Raise(name);
}

void SocialData::SetPhotoUrl(const std::string& url) { Change(_photoUrl, "photo", url); }

void SocialData::Clear() {
    // The setters are virtual, so each record raises its own set of events, with empty values.
    SetUid("");
    SetName("");
    SetCountry("");
    SetDevice("");
    SetPhotoUrl("");
}

NodePtr SocialData::Serialize() const {
    NodePtr node = JsonNode::Make();
    node->Set(_prefix + "id", _uid);
    node->Set(_prefix + "name", _name);
    node->Set(_prefix + "photo", _photoUrl);
    return node;
}

FbSocialData::FbSocialData(const NodePtr& save) : SocialData("fb_", save) {
    _locale = Read(save, "fb_locale");
}

void FbSocialData::UpdateData(const NodePtr& node) {
    SetName(Read(node, "first_name"));
    const NodePtr picture = Raw::TryGetNode(node, "picture");
    if (!picture || !picture->Contains("data")) return;
    SetPhotoUrl(Read(Raw::GetNode(picture, "data"), "url"));
    SetLocale(Read(node, "locale"));
}

void FbSocialData::SetPhotoUrl(const std::string& url) {
    SocialData::SetPhotoUrl(url);
    // The base setter raises only OnChanged. Without this event the photo would not reach the
    // local record.
    OnChangePhotoUrl.Raise(url);
}

void GcSocialData::UpdateData(const NodePtr& node) { SetName(Read(node, "gc_name")); }

void GPGSSocialData::UpdateData(const NodePtr& node) { SetName(Read(node, "gpgs_name")); }

void VkSocialData::UpdateData(const NodePtr& node) {
    SetName(Read(node, "first_name") + " " + Read(node, "last_name"));
    SetPhotoUrl(Read(node, "photo_50"));
}

void VkSocialData::SetPhotoUrl(const std::string& url) {
    SocialData::SetPhotoUrl(url);
    OnChangePhotoUrl.Raise(url);
}

// Assigns the fields directly instead of through the setters, so loading a save raises no event.
LocalSocialData::LocalSocialData(const NodePtr& save) : SocialData("", save) {
    _country = Read(save, "country");
    _device = Read(save, "device");
}

void LocalSocialData::UpdateData(const NodePtr& node) {
    SetName(Read(node, "name"));
    SetCountry(Read(node, "country"));
    SetDevice(Read(node, "device"));
}

NodePtr LocalSocialData::Serialize() const {
    NodePtr node = SocialData::Serialize();
    // Country and device are written by the local record alone, under the same keys its
    // constructor reads.
    node->Set("country", _country);
    node->Set("device", _device);
    return node;
}

}  // namespace game
