#pragma once

#include "design/GameContext.h"
#include "design/References.h"
#include "platform/base/Owned.h"
#include "platform/physics/SceneQueries.h"
#include "rules/Entity.h"

namespace game {

class CharacterModel;
class IInventoryStack;
class Inventories;
class Player;

/// The one fixture of the model layer, for tests and benchmarks: all type keys, a clock to set, an empty
/// plane, a player entity without parts, and a seeded shared random stream.
///
///     struct WolfTest : ModelTest {
///         WolfTest() : ModelTest(TestDesign::Characters) {}
struct TestWorld : ITsNow {
    /// The design data that the world starts with.
    enum class TestDesign {
        None,        ///< the test builds the sections that it needs
        Items,       ///< raw sections only: six items and four inventories
        Characters,  ///< every section built: a player who wears and carries things, and wolves
        Shipped,     ///< the game's own content
    };

    explicit TestWorld(TestDesign start = TestDesign::None);
    ~TestWorld() override;
    double Now() const override { return now; }

    /// Builds every section from the Characters design; an entry of `text` is added or replaces its namesake.
    void BuildDesign(std::string_view text);

    static NodePtr Node(std::string_view text) { return ParseJson(text).AsNode(); }
    template <class Family>
    static auto Build(std::string_view text) {
        return Description::BuildTypedDescription<Family>(Node(text));
    }
    template <class T>
    static Descriptions<T> BuildTable(std::string_view text) {
        return Description::BuildDictionaryDescription<T>(Node(text));
    }

    static Owned<IInventoryStack> Stack(const std::string& id, int amount = 1);
    /// A container of these inventories: Container("chest", "belt").
    template <class... Ids>
    static Owned<Inventories> Container(Ids... ids) {
        return MakeContainer({ids...});
    }
    /// The cells in order: "wood 20, -, axe 1".
    static std::string Content(const Inventories& inventories);

    /// A character of this "characters" entry from its save.
    Owned<CharacterModel> Load(const std::string& id, const NodePtr& save);
    /// A new character of this avatar.
    Owned<CharacterModel> Create(const std::string& avatarId);

    /// Builds a real profile from a save node "player" and makes it the context's player, in place of
    /// `player` and of any earlier profile. Needs the Characters or the Shipped design.
    Player& LoadPlayer(const NodePtr& save);
    /// The same for a new game.
    Player& NewPlayer();

    double now = 1000;
    EmptySceneQueries emptyScene;
    GameContext context;
    References design;
    Entity player{"player"};

 private:
    static Owned<Inventories> MakeContainer(std::initializer_list<std::string> ids);

    Owned<Player> _profile;
};

}  // namespace game
