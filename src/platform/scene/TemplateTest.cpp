/*
 * Checks that templates are instantiated, merged and validated as their JSON says. Three small
 * components serve as subjects: Lamp reads several kinds of fields and offers operations, Switch
 * refers to a Lamp and binds an event to them, and Breaks fails while reading. The fixture
 * registers them and writes a shared Lamp.json; the tests add their own files before they make or
 * check a template. The problem texts of a check are matched whole, so rewording a message means
 * changing them here.
 */
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/TempFolder.h"

namespace platform {
namespace {

struct Lamp : Component {
    struct Bulb {
        // Need reports a missing "watts", whereas the fields Lamp reads with Get may be absent.
        void Read(Fields& fields) { fields.Need("watts", watts); }
        int watts = 0;
    };
    void Read(Fields& fields) override {
        fields.Get("power", power);
        fields.Get("color", color);
        fields.Get("bulbs", bulbs);
        fields.Get("glow", glow);
        fields.Offer<&Lamp::Toggle>("Toggle", this);
        fields.Offer<&Lamp::Paint>("Paint", this);
    }
    void Toggle() { on = !on; }
    void Paint(std::string_view text) { ParseColor(text, color); }
    std::vector<Bulb> bulbs;
    Curve glow;
    float power = 5;
    Color color;
    bool on = false;
};

struct Switch : Component {
    void Read(Fields& fields) override {
        fields.Need("lamp", lamp);
        fields.Get("all", all);
        fields.Call("pressed", Pressed);
    }
    void OnCreate() override { sawItsLamp = static_cast<bool>(lamp); }
    Handle<Lamp> lamp;
    std::vector<Handle<SceneObject>> all;
    Event<int> Pressed;
    bool sawItsLamp = false;
};

struct Breaks : Component {
    void Read(Fields& fields) override {
        int fuse = 0;
        // Asked for before the throw, so the report names the field: "Breaks.fuse is wrong: it
        // blew".
        fields.Get("fuse", fuse);
        throw std::runtime_error("it blew");
    }
};

struct TemplateTest : testing::Test {
    // Runs for each test, so later registrations just overwrite the entries in the global
    // registry.
    TemplateTest() {
        ComponentTypes::All().Add<Lamp>();
        ComponentTypes::All().Add<Switch>();
        ComponentTypes::All().Add<Breaks>();
        content.Write("templates/Lamp.json",
                      R"({"name": "Lamp", "Lamp": {"power": 2}, "children": [{"name": "Foot"}]})");
    }
    test::TempContent content;
    World world;
};

TEST_F(TemplateTest, InstantiationResolvesReferencesAndBindings) {
    // Wall comes before the Lamp it names, so its reference resolves only if the objects exist
    // before any field is read.
    content.Write("templates/Room.json", R"({
        "name": "Room", "position": [1, 2, 3],
        "children": [
            {"name": "Wall", "active": false, "tag": "stone",
             "Switch": {"lamp": "Lamp", "all": ["Wall", "Lamp/Foot"], "pressed": ["Lamp:Toggle", "Lamp:Paint:#0000ff"]}},
            {"template": "Lamp", "Lamp": {"color": "#ff0000", "bulbs": [{"watts": 40}, {"watts": 60}],
                                          "glow": [[0, 1, 0, -1], [1, 0, -1, 0]]}}]})");
    SceneObject* room = Template::Make(world, "Room");
    ASSERT_TRUE(room);
    EXPECT_EQ(room->Position(), Vector3(1, 2, 3));
    const SceneObject* wall = room->FindChild("Wall");
    EXPECT_FALSE(wall->IsActive());
    const auto* button = wall->Find<Switch>();
    EXPECT_TRUE(button->sawItsLamp);
    EXPECT_EQ(button->lamp->power, 2);
    EXPECT_EQ(button->lamp->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(button->lamp->bulbs[1].watts, 60);
    // The two keys lie on a straight line from 1 down to 0, hence 0.75 at a quarter.
    EXPECT_EQ(button->lamp->glow.At(0.25f), 0.75f);
    EXPECT_EQ(button->all[1]->Name(), "Foot");
    // One event runs both bindings: Toggle switches the lamp on, and Paint replaces the red from
    // the file with blue. Neither uses the 7.
    button->Pressed.Raise(7);
    EXPECT_TRUE(button->lamp->on);
    EXPECT_EQ(button->lamp->color, (Color{0, 0, 1, 1}));
}

/// Enables its child during instantiation.
struct Eager : Component {
    // The child's own components are not created yet at this point, as their turn comes after the
    // parent's.
    void OnCreate() override { Object()->Children()[0]->SetActive(true); }
};

struct Noted : Component {
    void OnCreate() override { calls += "create "; }
    void OnEnable() override { calls += "enable "; }
    std::string calls;
};

TEST_F(TemplateTest, AComponentIsCreatedBeforeItIsEnabled) {
    ComponentTypes::All().Add<Eager>();
    ComponentTypes::All().Add<Noted>();
    // Noted#2 is disabled in the file, so it is created but gets OnEnable only through SetEnabled
    // below.
    content.Write("templates/Eager.json", R"({"name": "Eager", "Eager": {}, "children": [
        {"name": "Child", "active": false, "Noted": {}, "Noted#2": {"enabled": false}}]})");
    const auto noted = Template::Make(world, "Eager")->FindAllBelow<Noted>();
    EXPECT_EQ(noted[0]->calls, "create enable ");
    EXPECT_EQ(noted[1]->calls, "create ");
    noted[1]->SetEnabled(true);
    EXPECT_EQ(noted[1]->calls, "create enable ");
}

TEST_F(TemplateTest, OverridesApplyToTheBaseTemplate) {
    // The null takes the Lamp component away, "Foot" matches the base's child and gains a tag, and
    // "Head" matches none and is added, which makes two children.
    content.Write("templates/Dark.json", R"({"template": "Lamp", "name": "Dark", "Lamp": null,
        "children": [{"name": "Foot", "tag": "iron"}, {"name": "Head"}]})");
    SceneObject* dark = Template::Make(world, "Dark");
    EXPECT_EQ(dark->Name(), "Dark");
    EXPECT_EQ(dark->Find<Lamp>(), nullptr);
    ASSERT_EQ(dark->Children().size(), 2u);
    EXPECT_EQ(dark->FindChild("Foot")->Tag(), "iron");
}

TEST_F(TemplateTest, RemovalAppliesThroughNestedTemplates) {
    content.Write("templates/Room.json", R"({"name": "Room", "children": [{"template": "Lamp"}]})");
    // Room's child has no name or component of its own; both come from Lamp.json. The null must
    // therefore last until that file is merged in, and Attic must be able to replace it with a
    // Lamp again.
    content.Write("templates/Cellar.json",
                  R"({"template": "Room", "children": [{"name": "Lamp", "Lamp": null}]})");
    content.Write("templates/Attic.json",
                  R"({"template": "Cellar", "children": [{"name": "Lamp", "Lamp": {"power": 9}}]})");
    EXPECT_EQ(Template::Make(world, "Cellar")->FindBelow<Lamp>(), nullptr);
    EXPECT_EQ(Template::Make(world, "Attic")->FindBelow<Lamp>()->power, 9);
}

TEST_F(TemplateTest, RemovalAndTemplateSwapPassAnIntermediateOverride) {
    content.Write("templates/Candle.json", R"({"name": "Candle", "children": [{"name": "Wick"}]})");
    content.Write("templates/Hall.json", R"({"name": "Hall", "children": [{"template": "Lamp"}]})");
    // Wing's override holds only a tag, so the null and the new template have to be stored in it
    // and carried on to Hall. The child keeps the name "Lamp" even with Candle as its template.
    content.Write("templates/Wing.json",
                  R"({"template": "Hall", "children": [{"name": "Lamp", "tag": "old"}]})");
    content.Write("templates/Unlit.json",
                  R"({"template": "Wing", "children": [{"name": "Lamp", "Lamp": null}]})");
    content.Write("templates/Dim.json",
                  R"({"template": "Wing", "children": [{"name": "Lamp", "template": "Candle"}]})");
    EXPECT_EQ(Template::Make(world, "Unlit")->FindBelow<Lamp>(), nullptr);
    EXPECT_NE(Template::Make(world, "Dim")->FindChild("Lamp")->FindChild("Wick"), nullptr);
}

TEST_F(TemplateTest, ACheckNamesFileObjectAndFieldOfEachMistake) {
    // Z has its name after the layer and position that fail, and is still reported as Bad/Z. A
    // lacks the lamp that Switch needs, while B names one that does not exist.
    content.Write("templates/Bad.json", R"({"name": "Bad", "Lamb": {}, "children": [
        {"layer": "Cellar", "position": [1, 2], "name": "Z", "Breaks": {}},
        {"name": "A", "Switch": {"pressed": "Explode", "colour": 1}},
        {"name": "B", "Switch": {"lamp": "Sun"}},
        {"name": "C", "Lamp": {"power": "much", "bulbs": [{"volts": 3}]}}]})");
    EXPECT_THAT(
        Template::Check("templates/Bad.json"),
        testing::UnorderedElementsAre(
            "templates/Bad.json: Bad: Lamb: there is no such component",
            "templates/Bad.json: Bad/Z: layer: there is no layer \"Cellar\"",
            "templates/Bad.json: Bad/Z: position: this is no list of 3 numbers",
            "templates/Bad.json: Bad/Z: Breaks.fuse is wrong: it blew",
            "templates/Bad.json: Bad/A: Switch.lamp is missing",
            "templates/Bad.json: Bad/A: Switch.pressed names the operation \"Explode\", which nobody offers",
            "templates/Bad.json: Bad/A: Switch.colour is read by nobody",
            "templates/Bad.json: Bad/B: Switch.lamp names \"Sun\", which does not exist",
            "templates/Bad.json: Bad/C: Lamp.power is no number",
            "templates/Bad.json: Bad/C: Lamp.bulbs.watts is missing",
            "templates/Bad.json: Bad/C: Lamp.bulbs.volts is read by nobody"));
}

TEST_F(TemplateTest, MalformedFileLogsAnError) {
    content.Write("templates/Broken.json", "{\"name\": ");
    // The file itself parses, but its child names it as template again and again until the depth
    // limit throws.
    content.Write("templates/Endless.json", R"({"children": [{"template": "Endless"}]})");
    test::ExpectError("templates/Broken.json");
    test::ExpectError("there is no file templates/None.json");
    test::ExpectError("contains itself");
    test::ExpectError("templates/../../secret.json");
    EXPECT_EQ(Template::Make(world, "Broken"), nullptr);
    EXPECT_EQ(Template::Make(world, "None"), nullptr);
    EXPECT_EQ(Template::Make(world, "Endless"), nullptr);
    EXPECT_EQ(Template::Make(world, "../../secret"), nullptr);
    world.Frame(0.1);
}

}  // namespace
}  // namespace platform
