/*
 * Tests the property bag of an entity, observable values, argument conversion and the transform
 * generator. The fixture owns the entity and three parts but registers none of them, so each test
 * adds just the parts it needs, under keys of its choice.
 */
#include "design/Description.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Arguments.h"
#include "rules/Entity.h"
#include "rules/Property.h"
#include "rules/RegisterRules.h"

namespace game {
namespace {

using Place = PrimitiveProperty<Vector3>;
using Name = PrimitiveProperty<std::string>;

struct EntityTest : testing::Test {
    Entity entity{"wolf"};
    Place position{Vector3(1, 2, 3)}, rotation{Vector3(0, 90, 0)};
    Name name{"Grey"};
};

TEST_F(EntityTest, GetReturnsPropertiesByKeyAndType) {
    EXPECT_EQ(entity.AddProperty("position", &position), &position);
    // A null part is a legal property: `Get` returns null for it and throws only for a key that
    // was never added.
    entity.AddProperty("nothing", static_cast<Place*>(nullptr));
    EXPECT_EQ(entity.Get<Place>("position"), &position);
    // The same key asked for as its base class: the cached type differs, so the cast is done again
    // and replaces the cached one.
    EXPECT_EQ(entity.Get<Property>("position"), &position);
    EXPECT_EQ(entity.Get<Place>("nothing"), nullptr);
    EXPECT_THROW(entity.Get<Name>("position"), std::invalid_argument);
    // The fixture has a rotation, but this test never adds it to the entity.
    EXPECT_THROW(entity.Get<Place>("rotation"), std::out_of_range);
}

TEST_F(EntityTest, AddRejectsDuplicatesAndExchangeReplaces) {
    entity.AddProperty("part", &position);
    // The rejected call must leave the first part in place, which the next line checks.
    EXPECT_THROW(entity.AddProperty("part", &rotation), std::invalid_argument);
    EXPECT_EQ(entity.Get<Place>("part"), &position);
    EXPECT_EQ(entity.ExchangeProperty("part", &rotation), &rotation);
    EXPECT_EQ(entity.Get<Place>("part"), &rotation);
    // The last `Get` cached a cast to Place for this key. The exchange must drop it, or the line
    // below would return the old rotation instead of throwing.
    entity.ExchangeProperty("part", &name);
    EXPECT_THROW(entity.Get<Place>("part"), std::invalid_argument);
}

TEST_F(EntityTest, PropertyRaisesOnEveryWrite) {
    std::string raised;
    name.Changed.Add(&entity,
                     [&](Property& changed) { raised += static_cast<Name&>(changed).Value() + " "; });
    // The name is "Grey" already, yet this write raises the event too, hence two words in the
    // result.
    name.SetValue("Grey");
    name.SetValue("White");
    EXPECT_EQ(raised, "Grey White ");
}

TEST_F(EntityTest, ArgumentsConvertLikeNodes) {
    Arguments arguments;
    arguments.Set("count", 3);
    arguments.AddEntity("owner", &entity);
    EXPECT_EQ(arguments.GetDouble("count"), 3.0);
    EXPECT_EQ(arguments.GetString("count"), "3");
    EXPECT_EQ(arguments.GetLong("absent"), 0);
    EXPECT_EQ(arguments.GetString("absent"), "");
    EXPECT_THROW(arguments.AddDouble("count", 4), std::invalid_argument);
    EXPECT_EQ(arguments.GetEntity("owner"), &entity);
    EXPECT_THROW(arguments.GetEntity("count"), std::invalid_argument);
    EXPECT_THROW(arguments.GetEntity("absent"), std::out_of_range);

    // Design data may hold a number as text: "3" reads as 3. Asked for an entity, these arguments
    // give null, where the ones above throw.
    const DescriptionArguments design(ParseJson(R"({"count":"3"})").AsNode());
    EXPECT_EQ(design.GetLong("count"), 3);
    EXPECT_EQ(design.GetEntity("count"), nullptr);
}

TEST_F(EntityTest, TransformGeneratorPassesPositionAndHeading) {
    FactoryManager::Init(RegisterRules);
    entity.AddProperty("position", &position);
    entity.AddProperty("rotation", &rotation);
    const auto build = [](std::string_view text) {
        return Description::BuildTypedDescription<IArgumentGenerator>(ParseJson(text).AsNode());
    };
    const auto arguments =
        build(
            R"({"type":"transform","x_argument":"x","y_argument":"y","z_argument":"z","rotation_argument":"r"})")
            ->Generate(entity);
    EXPECT_EQ(arguments->GetDouble("z"), 3);
    // The heading is the y component of the rotation (0, 90, 0).
    EXPECT_EQ(arguments->GetDouble("r"), 90);
    EXPECT_EQ(build(R"({"type":"null"})")->Generate(entity), nullptr);
    // Building and generating are both inside the macro, so the test accepts the exception from
    // either step.
    EXPECT_THROW(build(R"({"type":"transform"})")->Generate(entity), std::invalid_argument);
}

}  // namespace
}  // namespace game
