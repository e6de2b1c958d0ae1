/*
 * Writes what can be seen in a scene as sorted lines of text and compares the lines from before
 * and after the scene is built again from its models. The fixture describes drawables and UI
 * graphics separately, drops lines that may differ, and reports what is left on one side only. One
 * test first changes a location by fighting, gathering, building and searching; the other takes
 * the global map through a raid, events and a journey. A difference means that the scene that
 * lived through the changes and the one that starts from the result do not agree.
 */
#include "actors/actions/attacks/Damage.h"
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "app/dialogs/DialogsController.h"
#include "battle/targeting/CharacterMarkers.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "builder/scene/BuilderController.h"
#include "design/References.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "globalmap/scene/CameraDrag.h"
#include "globalmap/scene/MapHelpers.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "hud/use/WorldUseBehaviors.h"
#include "inventory/Inventories.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/objects/LocationChestController.h"
#include "platform/base/text/FillText.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/states/States.h"
#include "tests/support/Picture.h"
#include "tests/support/PlayedMap.h"

#include <gmock/gmock.h>

namespace game {
namespace {

/// What differs by right: parts of the lines to leave out.
constexpr std::string_view Exceptions[] = {
    // Clothes are painted into a new texture, and ground cover grows where something was gathered.
    "/Location/Player at", "/Scenery at",
    // These run on with the clock.
    "/Sales/", "/Timer/", "/EnergyBar/",
    // Animals wander.
    "MapDeer", "MapSheep", "Tusker", "Rooks"};

/// Whatever happened while a scene was watching its models, it looks like one that starts with the result.
struct RebuiltSceneTest : testing::Test {
    RebuiltSceneTest() { test::DrawingWindow(); }

    /// Without numbers, as pooled objects of a kind stand in for each other.
    static std::string PathOf(const SceneObject& object) {
        // "Cell12" and "Cell7" both become "Cell". The lambda takes an unsigned char because
        // isdigit is undefined for negative values.
        std::string path = object.Path();
        std::erase_if(path, [](unsigned char it) { return std::isdigit(it); });
        return path;
    }
    // Compares in tenths, so that tiny float differences do not count: 1.26 becomes 13 and 1.31
    // becomes 13 as well.
    static std::string Rounded(Vector3 vector) {
        return FillText("{0} {1} {2}", std::lround(vector.x * 10), std::lround(vector.y * 10),
                        std::lround(vector.z * 10));
    }
    // Multiplying by alpha makes all fully transparent colours equal, "0 0 0", whatever their hue.
    // White at half alpha reads "5 5 5", the same as an opaque mid grey.
    static std::string Rounded(Color color) { return Rounded(Vector3(color.r, color.g, color.b) * color.a); }

    // Numbers textures in the order they are first met, and the list lasts for the whole test, so
    // one texture has the same number before and after the rebuild. With three known, a new one
    // gets 3. The number is taken before push_back, which may invalidate the iterator.
    size_t NumberOf(const TexturePtr& texture) {
        const auto known = std::ranges::find(_textures, texture);
        const size_t number = known - _textures.begin();
        if (known == _textures.end()) _textures.push_back(texture);
        return number;
    }
    std::string Describe(const Drawable& drawable) {
        const SceneObject* object = drawable.Object();
        const auto* renderer = dynamic_cast<const MeshRenderer*>(&drawable);
        const size_t vertices =
            renderer && renderer->GetMesh() ? renderer->GetMesh()->Data().positions.size() : 0;
        // Anything higher than 1000 counts as put away and not as seen.
        const bool isParked = object->Position().y > 1000;
        // The empty string marks something unseen; the description of the world drops it. Only a
        // MeshRenderer is judged by its vertices, other drawables pass with a count of 0.
        if (!drawable.IsRunning() || !drawable.SharedMaterial() || (renderer && vertices == 0) || isParked)
            return "";

        // A value set on the drawable itself wins over the one in its shared material, decided
        // separately for each name. Without this, two objects that share a material but are tinted
        // differently would look alike.
        const auto valueOf = [&](ShaderName name) -> const Uniforms& {
            const Uniforms* own = drawable.FindOwnUniforms();
            return own && own->Has(name) ? *own : *drawable.SharedMaterial();
        };
        const auto* character = object->FindAbove<CharacterController>();
        const SceneObject& place = character ? *character->Object() : *object;  // the pose is animated
        return FillText("{0} at {1}, facing {2}: {3} vertices, colour {4}, texture {5}", PathOf(*object),
                        Rounded(place.Position()), Rounded(place.Forward()), vertices,
                        Rounded(valueOf(MainColor).GetColor(MainColor)),
                        NumberOf(valueOf(MainTexture).GetTexture(MainTexture)));
    }
    // The centre is divided by 10 because Rounded multiplies by 10, which leaves whole screen
    // units: (412.3, 88.6) gives "412 89 0". The fill is counted in fiftieths, so a half-filled
    // image gives 25. Elements without a running graphic give an empty line.
    static std::string Describe(const VisibleObject& element) {
        const auto* graphic = element.isUi ? element.object->Find<Graphic>() : nullptr;
        if (!graphic || !graphic->IsRunning()) return "";
        const auto* image = dynamic_cast<const Image*>(graphic);
        return FillText("{0} at {1}: \"{2}\", sprite {3}, filled {4}, colour {5}", PathOf(*element.object),
                        Rounded(Vector3(element.rect.Center() / 10.0f, 0)), graphic->VisibleText(),
                        image && image->GetSprite() ? image->GetSprite()->Path() : "none",
                        image ? std::lround(image->FillAmount() * 50) : 0,
                        Rounded(graphic->EffectiveColor()));
    }
    /// A sorted line for everything that is seen.
    std::vector<std::string> Describe(World& world) {
        std::vector<std::string> lines;
        for (const SceneObject* root : world.Roots()) {
            for (const Drawable* drawable : root->FindAllBelow<Drawable>())
                lines.push_back(Describe(*drawable));
        }
        for (const VisibleObject& element : VisibleObjects(world)) lines.push_back(Describe(element));
        // Done before sorting, so the comparison holds neither empty lines nor those that contain
        // one of the exceptions.
        std::erase_if(lines, [](const std::string& line) {
            return line.empty() ||
                   std::ranges::any_of(Exceptions, [&](auto part) { return line.find(part) != line.npos; });
        });
        std::ranges::sort(lines);
        return lines;
    }
    // Both sides get the same 8 seconds to settle before they are described. set_difference needs
    // the sorted lines and respects how often a line occurs: three equal lines before and two
    // after leave one in old. Two lists are kept so that a failure tells what vanished from what
    // appeared.
    void ExpectSameAfter(PlayedGame& game, const std::function<void()>& rebuild) {
        game.Run(8);  // speech and effects end
        const std::vector<std::string> before = Describe(game.GetWorld());
        rebuild();
        game.Run(8);
        const std::vector<std::string> after = Describe(game.GetWorld());
        std::vector<std::string> old, fresh;
        std::ranges::set_difference(before, after, std::back_inserter(old));
        std::ranges::set_difference(after, before, std::back_inserter(fresh));
        EXPECT_THAT(old, testing::IsEmpty());
        EXPECT_THAT(fresh, testing::IsEmpty());
    }

 private:
    std::vector<TexturePtr> _textures;  // kept alive, or the cache would load them again
};

TEST_F(RebuiltSceneTest, Location) {
    PlayedGame game(R"({ "setup": {
        "equip": ["bow"], "items": { "paint_red": 1, "wood": 15 },
        "buildings": { "foundaments": [{ "id": "default", "position": [8, 13] }],
                       "furnitures": [{ "type": "container", "id": "chest", "position": [8, 13], "inventory": {} }] }
    } })");
    BattleController& battle = game.Battle();
    CharacterModel& hero = battle.Character();
    LocationModel& home = battle.Location();

    // The first deer falls before the arrow arrives.
    const std::vector<CharacterModel*> deer = home.Characters().Items();
    hero.SetPosition(deer.at(0)->Position() + Vector3(6, 0, 0), true);
    hero.States().Activate("attack_pressed");
    hero.Actions().Add(MakeAttack(hero, Player::Current(), home, deer[0]));
    game.Run(1);
    hero.States().Deactivate("attack_pressed");
    game.Run(0.1);
    // Kills them through the models while the scene watches. This includes the first one, whose
    // arrow is still under way.
    for (CharacterModel* animal : deer) {
        DealDamage(*animal, 1000, hero, hero.Position(), hero.Weapon(), 0);
        SettleDeath(*animal, nullptr);
    }

    for (const char* kind : {"rowan", "boulder", "sticks"}) home.ResourceObjects()[kind].at(0)->SetAmount(0);
    auto& chest =
        dynamic_cast<ContainerFurnitureBuilding&>(*home.BuilderModel().Furnitures().Get("container").at(0));
    chest.BuyColor(&Player::Current(), "red");

    // The wall cells lie one step to each side of (25, 25), and 25 is 2 * 12 + 1 for the floor's
    // 12, so together they close one room.
    const std::pair<const char*, BuilderCellCoords> cabin[] = {{"floor_wattle", {12, 12}},
                                                               {"wall_wattle", {24, 25}},
                                                               {"wall_wattle", {26, 25}},
                                                               {"wall_wattle", {25, 24}},
                                                               {"wall_wattle", {25, 26}}};
    for (const auto& [id, cell] : cabin) {
        const StructureView& view = game.Manager().References().GradesViews()[id];
        BuilderController& builder = BuilderController::Of(battle);
        Building* building = nullptr;
        // The building is first completed in the model, which hands it back through the reference,
        // and then shown by CompleteBuilding. The assertion has to come between the two, as the
        // pointer starts as null and is dereferenced next.
        ASSERT_EQ(builder.TryCompleteBuildingInModel(view, building, false, cell), ECheckBuilding::OK);
        builder.CompleteBuilding(*building, view, cell, 0, true);
    }

    // Puts the hero 1.5 units beside the target, starts the use and waits for the dialog it opens.
    // The behaviour is a temporary of the call and ends with it, so the waiting is done in here
    // and not by the caller.
    const auto search = [&](UseBehaviorBase&& use, IUseTargetController* target) {
        hero.SetPosition(target->Transform()->Position() + Vector3(-1.5f, 0, 0), true);
        use.CreateAction(target);
        ASSERT_TRUE(game.RunUntil([&] { return battle.DialogsController->CurrentDialog() != nullptr; }));
        deer[0]->Inventories().ClearCells();
        battle.DialogsController->HideDialog();
    };
    search(UseCharacterBehavior(game.Manager(), battle, hero),
           battle.FindView(deer[0])->CharacterContainer->UseMarckController.Get());
    search(UseLootObjectBehavior(game.Manager(), battle, hero),
           game.GetWorld().All<LocationChestController>().at(0));

    // Reenter replaces the battle, so position and rotation are copied out first and the new
    // character is asked for through game.Battle(); hero belongs to the battle from before. They
    // are put back by hand so that both descriptions are taken with the hero in the same place.
    ExpectSameAfter(game, [&] {
        const Vector3 position = hero.Position(), rotation = hero.Rotation();
        game.Reenter();
        game.Battle().Character().SetPosition(position, true);
        game.Battle().Character().SetRotation(rotation);
    });
}

TEST_F(RebuiltSceneTest, Map) {
    PlayedMap game;
    // The raid goes through its states with a second between them, so the map can react to each
    // change before the next one.
    auto& raid = *Player::Current().HomeAssaults().Get<HomeAssaultModel>("0");
    raid.Activate();
    game.Run(1);
    raid.Assaulted.Raise();
    game.Run(1);
    raid.Deactivate();
    game.SpawnAllEvents(3);
    game.Run(4);
    game.SpawnAllEvents(1000);
    const GlobalMapLocationDescription& hollow = game.Place("birch_hollow");
    game.Movement().MoveToPoint(hollow);
    game.Movement().BoostMovement();
    ASSERT_TRUE(game.RunUntil([&] { return !game.Movement().IsMoving(); }));
    // Lines of UI elements hold screen positions, which depend on the camera, so it is pointed at
    // a known place before the first description.
    game.Map().GlobalMapUiController->Container.MapCameraDrag->Focus(MapToWorld(hollow.Position()));
    ExpectSameAfter(game, [&] { game.ReloadMap(); });
}

}  // namespace
}  // namespace game
