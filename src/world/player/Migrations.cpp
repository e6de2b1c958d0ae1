/*
 * Brings a profile up to date by running, in ascending order, the migrations whose version is
 * above the one it has stored. Standard builds the game's list from the design section, and
 * Convert runs it on an entity and records the version reached in its DataVersion part.
 */
#include "world/player/Migrations.h"

#include "rules/Rule.h"
#include "rules/resources/ResourceCollection.h"

#include <algorithm>

namespace game {

// A save without a version counts as 0, which is below the first migration.
DataVersion::DataVersion(const NodePtr& save) : _version(_node, "version", Raw::GetInt(save, "version", 0)) {}

void DataVersion::Update(int version) {
    _version = version;
    Changed.Raise();
}

ExperienceMigration::ExperienceMigration(int version, const NodePtr& node) : Migration(version) {
    const ListPtr table = Raw::GetObjectList(node, "table");
    for (int i = 0; table && i < static_cast<int>(table->Size()); ++i) {
        const ListPtr row = Raw::GetArray(table, i);
        _table.push_back({Raw::GetInt(row, 0, 0), Raw::GetInt(row, 1, 0)});
    }
}

void ExperienceMigration::Run(IEntity& entity) const {
    IResource& experience = PartOf<ResourceCollection>(&entity, "resources")["experience"];
    const double amount = experience.Amount();
    // Rows ascend, so the number of thresholds reached, less one, is the index of the highest.
    // With thresholds 100, 500 and 1000, an amount of 600 reaches two and gets only the second
    // row's bonus.
    const auto reached =
        std::ranges::count_if(_table, [&](const Row& row) { return amount >= row.threshold; });
    if (reached > 0) experience.SetAmount(amount + _table[reached - 1].bonus);
}

ResearchPointsMigration::ResearchPointsMigration(int version, const NodePtr& node)
    : Migration(version), _reward(BuildRule<IReward>(node, "reward")) {}

template <class Kind>
void MigrationManager::AddFrom(const NodePtr& section, const char* id, int version) {
    Add(AtPlace("migrations", id,
                [&] { return std::make_unique<Kind>(version, Raw::TryGetNode(section, id)); }),
        id);
}

// A new migration needs a version above 3, or profiles that are already at 3 will skip it.
MigrationManager MigrationManager::Standard(const NodePtr& section) {
    MigrationManager manager;
    manager.AddFrom<ExperienceMigration>(section, "experience", 1);
    manager.AddFrom<ResearchPointsMigration>(section, "research_points", 2);
    manager.AddFrom<ResearchPointsMigration>(section, "research_points_bow", 3);
    return manager;
}

void MigrationManager::Convert(IEntity& entity) {
    auto& dataVersion = PartOf<DataVersion>(&entity, "data_version");
    int version = dataVersion.Version();
    std::ranges::stable_sort(_migrations, {}, [](const Entry& it) { return it.migration->Version(); });
    // Returning here raises no Changed, so an up-to-date profile asks for no save.
    if (_migrations.empty() || version == _migrations.back().migration->Version()) return;
    for (const auto& [migration, id] : _migrations) {
        // A profile at 2 runs only version 3. Since the version advances inside the loop, versions
        // must be unique: a second migration with the same number would be skipped.
        if (migration->Version() <= version) continue;
        AtPlace("migrations", id, [&] { migration->Run(entity); });
        version = migration->Version();
    }
    dataVersion.Update(version);
}

}  // namespace game
