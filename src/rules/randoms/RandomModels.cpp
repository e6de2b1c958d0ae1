/*
 * Builds a generator for each declared id from its saved seed and keeps a node of current seeds in
 * step with them.
 */
#include "rules/randoms/RandomModels.h"

namespace game {

RandomModels::RandomModels(const Descriptions<RandomModelsDescription>& descriptions, const NodePtr& save) {
    for (const auto& [id, description] : descriptions) {
        // An id without a saved seed gets 0, for which the generator picks its own. Saved ids that
        // are no longer declared are not read.
        const int32_t seed = RawNodeExtension::GetInt(save, id, 0);
        Add(id, AtPlace(id, [&] {
                return FactoryManager::Factory().Build<RandomModel>(description->Type(), id, seed);
            }));
        RandomModel& random = (*this)[id];
        random.Changed.Add<&RandomModels::OnRandomChanged>(this);
        // Read back from the generator, since a seed of 0 has been replaced by now.
        _node.Set(id, random.Seed());
    }
}

void RandomModels::OnRandomChanged(RandomModel& random) {
    // The node is updated first, so listeners of Changed already find the new seed in it.
    _node.Set(random.Id(), random.Seed());
    Changed.Raise();
}

}  // namespace game
