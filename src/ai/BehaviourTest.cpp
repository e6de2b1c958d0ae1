#include "ai/Behaviour.h"
#include "ai/RegisterAi.h"
#include "design/References.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(BehaviourTest, NamedBehaviourIsMadeFromTheDesignData) {
    FactoryManager::Init(RegisterAi);
    const auto behaviours = Description::BuildDictionaryDescription<BehaviourContainer>(
        ParseJson(R"({"trader":{"type":"null"}})").AsNode());
    const IBehaviourDescription& description = behaviours["trader"].Behaviour();
    const auto behaviour = FactoryManager::Factory().Build<IBehaviour>(description.Type(), description);
    EXPECT_EQ(&behaviour->Description(), &description);
}

}  // namespace
}  // namespace game
