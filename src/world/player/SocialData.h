#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"

#include <string>

namespace game {

enum class Sex { Undefined, Male, Female };

/// The account of one service that is linked to the profile. Owned by `SocialConnect`. All records share one
/// flat save node, each under keys with its own prefix.
class SocialData : public Tracked, public ISerializableNode {
 public:
    const std::string& Uid() const { return _uid; }
    const std::string& Name() const { return _name; }
    const std::string& Country() const { return _country; }
    const std::string& Device() const { return _device; }
    /// The photo URL.
    const std::string& PhotUrl() const { return _photoUrl; }
    const std::string& Locale() const { return _locale; }

    /// Takes over the profile data that the service sent.
    virtual void UpdateData(const NodePtr& node) = 0;
    virtual void SetUid(const std::string& uid);
    virtual void SetName(const std::string& name);
    virtual void SetPhotoUrl(const std::string& url);
    virtual void SetLocale(const std::string& locale) { _locale = locale; }
    virtual void SetCountry(const std::string& country) { _country = country; }
    virtual void SetDevice(const std::string& device) { _device = device; }
    void Clear();

    /// A snapshot.
    NodePtr Serialize() const override;

    /// With the save key and the new value.
    Event<const std::string&, const std::string&> OnChanged;
    Event<const std::string&> OnChangeName, OnChangePhotoUrl;

    // Not saved, and no sign-in flow fills them.
    bool Initialized = false;
    bool IsAppUser = false;
    game::Sex Sex = game::Sex::Undefined;

 protected:
    SocialData(std::string prefix, const NodePtr& save);
    void Change(std::string& field, std::string_view key, const std::string& value);

    std::string _uid, _name, _photoUrl, _country, _device, _locale;

 private:
    std::string _prefix;
};

class FbSocialData : public SocialData {
 public:
    explicit FbSocialData(const NodePtr& save);
    void UpdateData(const NodePtr& node) override;
    void SetPhotoUrl(const std::string& url) override;
    void SetLocale(const std::string& locale) override { Change(_locale, "locale", locale); }
};

class GcSocialData : public SocialData {
 public:
    explicit GcSocialData(const NodePtr& save) : SocialData("gc_", save) {}
    void UpdateData(const NodePtr& node) override;
};

class GPGSSocialData : public SocialData {
 public:
    explicit GPGSSocialData(const NodePtr& save) : SocialData("gpgs_", save) {}
    void UpdateData(const NodePtr& node) override;
};

class VkSocialData : public SocialData {
 public:
    explicit VkSocialData(const NodePtr& save) : SocialData("vk_", save) {}
    void UpdateData(const NodePtr& node) override;
    void SetPhotoUrl(const std::string& url) override;
};

/// Mirrors the latest name and photo of the other records.
class LocalSocialData : public SocialData {
 public:
    explicit LocalSocialData(const NodePtr& save);
    void UpdateData(const NodePtr& node) override;
    void SetUid(const std::string& uid) override { _uid = uid; }
    void SetName(const std::string& name) override { Change(_name, "name", name); }
    void SetCountry(const std::string& country) override { Change(_country, "country", country); }
    void SetDevice(const std::string& device) override { Change(_device, "device", device); }
    NodePtr Serialize() const override;
};

}  // namespace game
