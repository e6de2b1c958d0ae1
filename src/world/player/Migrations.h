#pragma once

#include "design/Model.h"
#include "design/Saved.h"
#include "platform/base/Event.h"
#include "rules/IReward.h"

#include <memory>
#include <vector>

namespace game {

/// The "data_version" of the player: the last migration that ran on the profile.
class DataVersion : public IModel, public ILiveModel {
 public:
    explicit DataVersion(const NodePtr& save);

    int Version() const { return _version; }
    void Update(int version);
    const LiveNode& Node() const override { return _node; }

    Event<> Changed;

 private:
    LiveNode _node{1};
    Saved<int> _version;
};

/// A one-time change to profiles that were saved before its version.
class Migration {
 public:
    explicit Migration(int version) : _version(version) {}
    virtual ~Migration() = default;

    int Version() const { return _version; }
    virtual void Run(IEntity& entity) const = 0;

 private:
    int _version;
};

/// Adds experience by a table of [threshold, bonus] rows in ascending order.
class ExperienceMigration : public Migration {
 public:
    ExperienceMigration(int version, const NodePtr& node);
    void Run(IEntity& entity) const override;

 private:
    struct Row {
        int threshold, bonus;
    };
    std::vector<Row> _table;
};

/// Awards a reward.
class ResearchPointsMigration : public Migration {
 public:
    ResearchPointsMigration(int version, const NodePtr& node);
    void Run(IEntity& entity) const override { _reward->Award(&entity); }

 private:
    std::unique_ptr<const IReward> _reward;
};

/// Brings a freshly built profile up to the newest version. A new game has version 0 and runs them all.
///
///     MigrationManager::Standard(design.Migrations()).Convert(player);
class MigrationManager {
 public:
    /// The game's migrations, from the section "migrations".
    static MigrationManager Standard(const NodePtr& section);

    /// `id` names it in errors.
    void Add(std::unique_ptr<Migration> migration, std::string id = "") {
        _migrations.push_back({std::move(migration), std::move(id)});
    }
    void Convert(IEntity& entity);

 private:
    struct Entry {
        std::unique_ptr<Migration> migration;
        std::string id;
    };

    template <class Kind>
    void AddFrom(const NodePtr& section, const char* id, int version);

    std::vector<Entry> _migrations;
};

}  // namespace game
