/*
 * Exercises a vehicle through the profile: riding, refuelling, painting and requests to save.
 * Several tests call Reopen and then look at the vehicle again, which shows that the state was
 * rebuilt from the save and not just kept in memory.
 */
#include "actors/CharacterModel.h"
#include "globalmap/model/GlobalMapTest.h"
#include "inventory/Inventories.h"
#include "inventory/progress/UnlockModel.h"
#include "transport/PaintPatternModel.h"

namespace game {
namespace {

struct TransportModelTest : GlobalMapTest {
    static IInventoryCell& Slot(int index) { return *Bike().Slots().InventoryParts()[0]->Cells()[index]; }
    static Inventories& Bag() { return Profile().Character().Inventories(); }
};

TEST_F(TransportModelTest, RideNeedsMinimumFuelAndEndsAtHome) {
    // The minimum is 3 here: with 2 the call to Ride changes nothing, with 3 it makes the vehicle
    // current.
    Bike().Fuel().SetAmount(2);
    Bike().Ride();
    EXPECT_EQ(Profile().Transport().GetCurrent(), nullptr);
    Bike().Fuel().SetAmount(3);
    Bike().Ride();
    EXPECT_EQ(Profile().Transport().GetCurrent(), &Bike());
    Profile().Transport().ResetRide();
    EXPECT_EQ(Profile().Transport().GetCurrent(), nullptr);
}

TEST_F(TransportModelTest, RefuellingReturnsCansToCargoThenBag) {
    Bag().ClearCells();
    Slot(TransportModel::FuelCellIndex).Add(*Stack("petrol", 2));
    Reopen(0);  // the behaviour is rebuilt for a loaded stack
    // Two portions give 20 fuel. The third call finds the cell empty, so there is no behaviour
    // left and nothing happens. The first can takes the only cargo cell and the second goes to the
    // bag.
    for (int i = 0; i < 3; ++i) Bike().UseFuel(Profile());

    EXPECT_EQ(Bike().Fuel().Amount(), 20);
    EXPECT_EQ(Content(Bike().Slots()), "-, -");
    EXPECT_EQ(Content(Bike().Inventories()), "can 1");
    EXPECT_EQ(Content(Bag()), "can 1, -, -");
}

TEST_F(TransportModelTest, RefuellingIsRefusedForOtherItemsAndWithoutRoom) {
    IInventoryCell& cell = Slot(TransportModel::FuelCellIndex);
    cell.Add(*Stack("berries"));
    EXPECT_FALSE(Bike().CheckAvailableToFuel(Profile()));
    cell.Remove();
    cell.Add(*Stack("petrol"));
    EXPECT_TRUE(Bike().CheckAvailableToFuel(Profile()));

    // The bag is filled first, and the cargo only once the bag refuses. With no place for the
    // empty can, the petrol must stay in its cell.
    while (Bag().Add(*Stack("axe")) || Bike().Inventories().Add(*Stack("axe"))) {
    }
    Bike().UseFuel(Profile());
    EXPECT_EQ(Bike().Fuel().Amount(), 0);
    EXPECT_EQ(Content(Bike().Slots()), "-, petrol 1");
}

TEST_F(TransportModelTest, PaintingTakesPatternAndPriceAndIsSaved) {
    IInventoryCell& cell = Slot(TransportModel::PatternCellIndex);
    cell.Add(*Stack("stripes", 3));
    // Starting from -1 shows that FindStack really wrote both results.
    int part = -1, index = -1;
    PaintPatternModel::FindStack(Bike().Slots(), *cell.Stack(), part, index);
    EXPECT_EQ(std::pair(part, index), std::pair(0, TransportModel::PatternCellIndex));
    Resource("coins").SetAmount(100);
    EXPECT_EQ(Bike().PaintPattern(), "plain");
    // Two coats at 40 coins leave 20 of 100, too little for a third, so one of the three patterns
    // remains.
    for (int i = 0; i < 3; ++i)
        Bike().PaintPatterns()["stripes"].Buy(Profile(), Bike().Slots(), *cell.Stack());

    Reopen(0);
    EXPECT_EQ(Bike().PaintPattern(), "stripes");
    EXPECT_EQ(Resource("coins").Amount(), 20);  // the third coat was too expensive
    EXPECT_EQ(Content(Bike().Slots()), "stripes 1, -");
}

TEST_F(TransportModelTest, CargoFuelAndLockRequestASaveButSlotsDoNot) {
    int saves = 0;
    Profile().OnChangePlayer.Add(&player, [&] { ++saves; });
    Slot(TransportModel::FuelCellIndex).Add(*Stack("petrol"));
    EXPECT_EQ(saves, 0);
    Bike().Inventories().Add(*Stack("can"));
    // Reads the count and sets it back to 0, so each step is judged alone. One change may request
    // more than one save.
    EXPECT_GT(std::exchange(saves, 0), 0);
    Bike().Fuel().SetAmount(1);
    EXPECT_GT(std::exchange(saves, 0), 0);
    Bike().UnlockModel().Unlock(&Bike());
    EXPECT_GT(saves, 0);

    Reopen(0);
    EXPECT_TRUE(Bike().UnlockModel().State());
    EXPECT_EQ(Content(Bike().Inventories()), "can 1");
}

}  // namespace
}  // namespace game
