/*
 * Checks the stack kinds on their own, outside any container: clamped changes and their
 * remainders, merging, cloning, and the heat and spin of a minigun. Events are recorded as text,
 * so both their order and their absence can be compared.
 */
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "inventory/stacks/LimitedInvetoryStack.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct InventoryStackTest : ModelTest {
    InventoryStackTest() : ModelTest(TestDesign::Items) {}

    // Constructs the concrete class directly instead of through InventoryStack::Build, which gives
    // typed access and lets a test supply the saved state.
    template <class T>
    static std::unique_ptr<T> Load(const std::string& id, std::string_view save = "{}") {
        return std::make_unique<T>(id, InventoryStack::DesignOf(id), Node(save));
    }
    /// Records both events of a number: "2>0 changed ".
    template <class Stack, class NumberChanged>
    void Record(Stack& stack, NumberChanged& numberChanged) {
        numberChanged.Add(&player, [this](auto&, int old, int now) {
            raised += std::to_string(old) + ">" + std::to_string(now) + " ";
        });
        stack.Changed.Add(&player, [this](IInventoryStack&) { raised += "changed "; });
    }

    std::string raised;
};

// Wood holds 20. From 18, adding 5 applies 2 and returns 3; adding 1 to the full stack returns 1
// and raises nothing. Taking 25 applies 20 and returns -5. The largest int checks that the sum
// does not overflow. A saved amount of 50 loads as 20.
TEST_F(InventoryStackTest, ChangeAmountClampsAndReturnsTheRemainder) {
    const auto wood = Load<LimitedInvetoryStack>("wood", R"({"amount":18})");
    Record(*wood, wood->AmountChanged);
    EXPECT_EQ(wood->ChangeAmount(5), 3);
    EXPECT_EQ(wood->ChangeAmount(1), 1);
    EXPECT_EQ(wood->ChangeAmount(-25), -5);
    EXPECT_EQ(wood->ChangeAmount(std::numeric_limits<int>::max()), std::numeric_limits<int>::max() - 20);
    EXPECT_EQ(raised, "18>20 changed 20>0 changed 0>20 changed ");
    EXPECT_EQ(Load<LimitedInvetoryStack>("wood", R"({"amount":50})")->GetAmount(), 20);
}

// 18 and 15 wood make 33, so the target fills to 20 and the source keeps 13. CheckMerge refuses
// axes and sacks even with their own kind. Merge itself throws for a sack or a minigun.
TEST_F(InventoryStackTest, OnlyStacksOfOneItemMerge) {
    const auto wood = Stack("wood", 18);
    const auto more = Stack("wood", 15);
    EXPECT_TRUE(wood->CheckMerge(*more));
    EXPECT_FALSE(wood->CheckMerge(*Stack("stone")));
    EXPECT_FALSE(Stack("axe")->CheckMerge(*Stack("axe")));
    EXPECT_FALSE(Stack("sack")->CheckMerge(*Stack("sack")));
    wood->Merge(*more);
    EXPECT_EQ(wood->GetAmount(), 20);
    EXPECT_EQ(more->GetAmount(), 13);
    EXPECT_ANY_THROW(Stack("sack")->Merge(*more));
    EXPECT_ANY_THROW(Stack("minigun")->Merge(*more));
}

// The copy is taken at durability 2 and keeps it while the original drops to 0. Of the -3 only -2
// applies, so -1 comes back. An axe has no amount to change, so ChangeAmount returns the whole
// diff and raises nothing.
TEST_F(InventoryStackTest, NewToolHasFullDurabilityAndClonesAreIndependent) {
    const auto axe = Load<DurabilityInventoryStack>("axe");
    EXPECT_EQ(axe->Durability(), 100);
    axe->ChangeDurability(-98);
    Record(*axe, axe->DurabilityChanged);
    const auto copy = axe->Clone();
    EXPECT_EQ(axe->ChangeDurability(-3), -1);
    EXPECT_EQ(axe->ChangeAmount(-1), -1);
    EXPECT_EQ(raised, "2>0 changed ");
    EXPECT_EQ(dynamic_cast<DurabilityInventoryStack&>(*copy).Durability(), 2);

    // The boots have to come back as their derived class, with the 2 read from the design again.
    const auto boots = Stack("boots")->Clone();
    EXPECT_EQ(dynamic_cast<UseDurabilityInventoryStack&>(*boots).Dot(), 2);
}

struct OverheatInventoryStackTest : InventoryStackTest {
    std::unique_ptr<OverheatInventoryStack> gun = Load<OverheatInventoryStack>(
        "minigun", R"({"temperature":5,"last_shooting_ts":1000,"rotation":1,"last_rotation_ts":1000})");
};

// The first update finds no time passed since the stamp and writes nothing. Three seconds later
// heat goes from 5 to 2, and spin from 1 to 0 instead of -2. The clone has to carry the state and
// the moved stamps. With the clock back at 900 nothing is written, so the count stays 1.
TEST_F(OverheatInventoryStackTest, CoolsWithTheServerClock) {
    int writes = 0;
    gun->OnTemperatureChanged.Add(&player, [&](double) { ++writes; });
    gun->UpdateCurrentTemperature(*this, 6);
    EXPECT_EQ(writes, 0);
    now = 1003;
    gun->UpdateCurrentTemperature(*this, 6);
    gun->UpdateCurrentRotation(*this, 2);
    EXPECT_EQ(gun->Temperature(), 2);
    EXPECT_EQ(gun->Rotation(), 0);
    gun->SetCurrentOverheatState(true);
    EXPECT_EQ(WriteJson(gun->Clone()->Serialize()),
              R"({"durability":100,"last_rotation_ts":1003.0,"last_shooting_ts":1003.0,)"
              R"("rotation":0.0,"temperature":2.0,"overheat":true})");
    now = 900;
    gun->UpdateCurrentTemperature(*this, 6);
    EXPECT_EQ(writes, 1);
}

// With the tolerance of 0.01, heat 4.995 counts as the maximum 5, but 4.98 does not. Cooling by 10
// stops at 0, and spin 1 just reaches 1.01.
TEST_F(OverheatInventoryStackTest, LimitsHaveATolerance) {
    gun->AddHeat(-0.005, 5);
    EXPECT_TRUE(gun->CheckTemperatureMax(5));
    gun->AddHeat(-0.015, 5);
    EXPECT_FALSE(gun->CheckTemperatureMax(5));
    EXPECT_FALSE(gun->CheckTemperatureMin());
    gun->AddHeat(-10, 5);
    EXPECT_EQ(gun->Temperature(), 0);
    EXPECT_TRUE(gun->CheckTemperatureMin());
    EXPECT_TRUE(gun->CheckRotationMax(1.01));
}

}  // namespace
}  // namespace game
