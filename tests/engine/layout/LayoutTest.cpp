#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Format.h"
#include "engine/layout/Element.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Knob : public Component {
public:
    const std::string& Caption() const { return caption; }
    void SetCaption(std::string_view text) { caption = text; }

    Color tint;
    float weight = 0;
    Event<> onPress;
    Event<int> onTurn;

private:
    std::string caption;
};
COMPONENT(Knob, Component) {
    PROPERTY(caption, Caption, SetCaption);
    FIELD(tint, weight, onPress, onTurn);
}
ELEMENT(Knob) {
    element.Add<Knob>();
}

class BigKnob : public Knob {};
COMPONENT(BigKnob, Knob) {}

enum class Side { Left = 1, Right = 4 };
ENUM_NAMES(Side, Left, Right)

struct Page {
    int number = 0;
    Ref<Knob> tab;
};
STRUCT(Page) {
    FIELD(number, tab);
}

class Desk : public Component {
public:
    void Say(const std::string& text) { said += text + ";"; }
    void Count(int value) { Say(std::to_string(value)); }
    void Point(Side side, Node* node) { Say(Format("{0} {1}", int(side), node->Name())); }
    void Vanish() { GetNode()->Destroy(); }

    Ref<Knob> knob;
    Ref<Node> lamp;
    std::vector<Ref<Knob>> knobs;
    std::vector<Page> pages;
    std::vector<int> numbers;
    Side side = Side::Left;
    std::string said;
    bool sawKnobCreated = false;

private:
    void OnCreate() override { sawKnobCreated = knob && knob->IsCreated(); }
};
COMPONENT(Desk, Component) {
    OPTIONAL(knob, lamp);
    FIELD(knobs, pages, numbers, side);
    HANDLER(Say, Count, Point, Vanish);
}

class StrictDesk : public Desk {
    DECLARED(StrictDesk);
    Ref<Node> key;
};
COMPONENT(StrictDesk, Desk) {
    FIELD(key);
}

Node* Build(std::string_view xml) {
    return LayoutTemplate("area/Test.xml", xml).Instantiate();
}

Knob* KnobOf(Node* root, std::string_view name) {
    return root->FindDescendant(name)->Require<Knob>();
}

std::string Outline(const Node* node) {
    std::string inner;
    for (const Node* child : node->Children()) inner += (inner.empty() ? "" : " ") + Outline(child);
    return node->Name() + (inner.empty() ? "" : "(" + inner + ")");
}

void Share(std::string_view xml, const std::string& file = "shared.xml") {
    LayoutLibrary::Instance().Add(file, xml);
}

TEST(Layout, SetsNodesFieldsAndReferences) {
    Node* root = Build(R"(
        <Node component="StrictDesk" side="right" numbers="1, 0x10" lamp="box/k1" layer="Unit" position="1 2 3">
          <Entry of="pages" number="7" tab="last"/>
          <Knob bind="knob key" caption="hello" tint="#f00 0.5" active="false" scale="2 3"/>
          <Node name="box"> <Knob repeat="2" name="k$n" bind="knobs" weight="$i" caption="$$5"/> </Node>
          <Knob name="last" bind="knobs[3] pages[1].tab nobody?" component="BigKnob"/>
        </Node>)");
    EXPECT_EQ(Outline(root), "Test(knob box(k1 k2) last)");
    EXPECT_EQ(root->LocalPosition(), Vec3(1, 2, 3));

    const Desk* desk = root->Require<Desk>();
    EXPECT_TRUE(desk->sawKnobCreated);
    EXPECT_EQ(desk->side, Side::Right);
    EXPECT_THAT(desk->numbers, ElementsAre(1, 16));
    EXPECT_EQ(desk->lamp->Name(), "k1");
    EXPECT_EQ(desk->knob->Caption(), "hello");
    EXPECT_EQ(desk->knob->tint, (Color{1, 0, 0, 0.5f}));
    EXPECT_FALSE(desk->knob->GetNode()->IsActive());
    EXPECT_EQ(desk->knob->GetNode()->LocalScale(), Vec3(2, 3, 1));
    EXPECT_EQ(KnobOf(root, "k1")->Caption(), "$5");

    Knob* last = KnobOf(root, "last");
    EXPECT_THAT(desk->knobs, ElementsAre(KnobOf(root, "k1"), KnobOf(root, "k2"), nullptr, last));
    EXPECT_EQ(desk->knobs[1]->weight, 1);
    ASSERT_EQ(desk->pages.size(), 2u);
    EXPECT_TRUE(desk->pages[0].number == 7 && desk->pages[0].tab == last && desk->pages[1].tab == last);
    EXPECT_EQ(typeid(*last), typeid(BigKnob));
    EXPECT_EQ(last->GetNode()->AllInChildren<Knob>().size(), 1u);
    EXPECT_EQ(last->GetNode()->Layer(), layers::kUnit);
}

TEST(Layout, BindingsAndNamesReferToTheNearestNode) {
    Node* root = Build(R"(
        <Node component="Desk">
          <Node repeat="2" name="row$i" component="Desk" lamp="bulb"> <Knob bind="knob"/> <Node name="bulb"/> </Node>
          <Knob name="outer" bind="knob"/>
        </Node>)");
    EXPECT_EQ(root->Get<Desk>()->knob->GetNode()->Name(), "outer");
    EXPECT_EQ(root->Find("row1")->Get<Desk>()->knob->GetNode(), root->Find("row1/knob"));
    EXPECT_EQ(root->Find("row1")->Get<Desk>()->lamp, root->Find("row1/bulb"));
}

TEST(Layout, WiresEventsToHandlers) {
    Node* root = Build(R"xml(
        <Node component="Desk">
          <Knob name="a" onPress="Count(3); Say('x; y, z'); Missing?" onTurn="Count"/>
          <Knob name="b" onPress="Point(Right); Desk.Point(Left, a); a.SetActive(false)"/>
          <Knob name="c" onPress="Vanish; Say(late)"/>
        </Node>)xml");
    const Desk* desk = root->Require<Desk>();
    KnobOf(root, "a")->onPress();
    KnobOf(root, "a")->onTurn(42);
    KnobOf(root, "b")->onPress();
    EXPECT_TRUE(CallHandlers(root, "Count", {{.text = "5"}}));
    EXPECT_FALSE(CallHandlers(root, "Count"));
    KnobOf(root, "c")->onPress();
    EXPECT_EQ(desk->said, "3;x; y, z;42;4 b;1 a;5;");
    EXPECT_FALSE(root->Find("a")->IsActive());
}

TEST(Clone, RedirectsReferencesInsideTheClonedTreeAndKeepsOthers) {
    Node* root = Build(R"xml(
        <Node component="StrictDesk">
          <Node name="shared" bind="key"/>
          <Node name="row" template="true" component="Desk" lamp="shared" numbers="4, 5" position="1 2">
            <Knob name="tab" bind="knob pages[0].tab" caption="old" onPress="Point(Left); StrictDesk.Count(9)"/>
          </Node>
        </Node>)xml");
    Node* pattern = root->Find("row");
    EXPECT_FALSE(pattern->IsActive() || pattern->Get<Desk>()->IsCreated());

    Node* first = pattern->Clone(root);
    KnobOf(first, "tab")->SetCaption("new");
    KnobOf(first, "tab")->onPress.Add(nullptr, [] { FAIL(); });
    Node* second = first->Clone(first);
    EXPECT_EQ(Outline(first), "row(tab row(tab))");

    const Desk* copy = second->Require<Desk>();
    EXPECT_TRUE(copy->IsLive() && copy->sawKnobCreated);
    EXPECT_EQ(second->LocalPosition(), Vec3(1, 2, 0));
    EXPECT_EQ(copy->knob, KnobOf(second, "tab"));
    EXPECT_EQ(copy->pages[0].tab, copy->knob);
    EXPECT_EQ(copy->lamp, root->Find("shared"));
    EXPECT_THAT(copy->numbers, ElementsAre(4, 5));
    EXPECT_EQ(copy->knob->Caption(), "new");

    copy->knob->GetNode()->SetName("copy");
    copy->knob->onPress();
    EXPECT_EQ(copy->said, "1 copy;");
    EXPECT_EQ(first->Get<Desk>()->said, "");
    EXPECT_EQ(root->Get<Desk>()->said, "9;");
}

TEST(Clone, AnUndeclaredSubclassKeepsTheFieldsOfItsBase) {
    struct OddKnob : BigKnob {};
    Node* node = Node::Create("node");
    node->Add<OddKnob>()->weight = 3;
    EXPECT_EQ(node->Clone()->Require<OddKnob>()->weight, 3);
}

TEST(Layout, StylesCanBeCombinedAndAttributesOverrideThem) {
    Share(R"(
        <Theme>
          <Color name="gold" value="#ff0"/>
          <Style for="Knob" caption="default" weight="1"/>
          <Style name="rich" tint="gold" weight="2"/>
          <Style name="heavy" base="rich" weight="3"/>
        </Theme>)");
    Node* root = Build(
        R"(<Node> <Knob name="a"/> <Knob name="b" style="heavy"/> <Knob name="c" weight="4" style="rich"/> </Node>)");
    EXPECT_EQ(KnobOf(root, "a")->weight, 1);
    EXPECT_EQ(KnobOf(root, "b")->weight, 3);
    EXPECT_EQ(KnobOf(root, "b")->tint, Color::kYellow);
    EXPECT_EQ(KnobOf(root, "b")->Caption(), "default");
    EXPECT_EQ(KnobOf(root, "c")->weight, 4);
}

TEST(Layout, PiecesHaveParametersAndContent) {
    Share(R"(
        <Pieces>
          <Style for="Knob" name="marked" mark="star"/>
          <Piece name="Knob" mark=""> <Knob weight="1"> <Node if="$mark" name="${mark}s"/> </Knob> </Piece>
          <Piece name="Frame" title="none" closable="true">
            <Node component="Desk">
              <Knob name="title" caption="$title" bind="knob"/>
              <Node name="body"> <Content/> </Node>
              <Content name="foot"> <Node name="nofoot"/> </Content>
              <Node name="close" if="$closable"/>
            </Node>
          </Piece>
          <Piece name="Sheet" heading=""> <Frame title="$heading" closable="false"> <Content into="foot"/> </Frame> </Piece>
        </Pieces>)");
    Node* root = Build(R"(
        <Node>
          <Frame title="T" side="Right" component="StrictDesk">
            <Knob style="marked" weight="2" bind="key"> <Node name="extra"/> </Knob>
            <Knob into="foot"/>
          </Frame>
          <Frame name="bare"/>
          <Sheet> <Node name="x"/> </Sheet>
        </Node>)");
    EXPECT_EQ(Outline(root),
              "Test(Frame(title body(key(stars extra)) Knob close) bare(title body nofoot close) Sheet(title body x))");
    EXPECT_EQ(root->Child(0)->Require<StrictDesk>()->knob->Caption(), "T");
    EXPECT_EQ(root->Child(0)->Get<Desk>()->side, Side::Right);
    EXPECT_EQ(KnobOf(root, "key")->weight, 2);
    EXPECT_EQ(KnobOf(root->Child(2), "title")->Caption(), "none");
}

TEST(Layout, OtherFilesAddToSlots) {
    Share(R"(<Addition slot="hud.keys" order="2"> <Knob name="c" bind="knobs"/> </Addition>)", "a.xml");
    Share(R"(<Additions>
               <Addition slot="hud.keys" order="1"> <Node name="b"/> </Addition>
               <Addition slot="hud.keys" order="-1"> <Node name="first"/> </Addition>
             </Additions>)",
          "b.xml");
    Share(R"(<Addition slot="hud.typo"/>)", "c.xml");
    Node* root = Build(R"(<Node component="Desk" slot="hud.keys"> <Node name="own"/> </Node>)");
    EXPECT_EQ(Outline(root), "Test(first own b c)");
    EXPECT_EQ(root->Get<Desk>()->knobs.size(), 1u);
    EXPECT_THAT(LayoutLibrary::Instance().UsedFiles(), ElementsAre("a.xml", "area/Test.xml", "b.xml"));
    EXPECT_THAT(LayoutLibrary::Instance().UnplacedAdditions(), ElementsAre(HasSubstr("c.xml:1")));
}

TEST(Layout, TheChildrenOfASceneBecomeItsRoots) {
    const auto load = LayoutTemplate("maps/town.xml",
                                     R"(<Scene> <Knob name="k"/> <Node name="d" component="Desk" knob="k"/> </Scene>)")
                          .LoadAsScene();
    while (!load->done) Engine::Instance().Step(0.1f);
    EXPECT_EQ(Scene::Current().Name(), "town");
    EXPECT_EQ(Scene::LiveNodeCount(), 2);
    EXPECT_TRUE(Scene::FindComponent<Desk>()->knob->IsLive());
    EXPECT_EQ(Scene::FindNode("d")->Parent(), nullptr);
}

TEST(Layout, EveryErrorNamesItsFileAndLineAndCreatesNoNode) {
    Share("<Pieces>\n<Piece name='Bad'>\n<Knob weight='x'/></Piece>\n<Style name='loop' base='loop'/></Pieces>");
    const std::pair<std::string, std::string> cases[] = {
        {"<Knob a=1/>", "Test.xml:2: "},
        {"<Knob weight='1' weight='2'/>", "Test.xml:2: 'weight' is given twice"},
        {"<Nob/>", "Test.xml:2: there is no element or piece <Nob>"},
        {"<Knob\n wieght='1'/>", "Test.xml:3: <Knob> has no attribute 'wieght'"},
        {"<Knob weight='1kg'/>", "Test.xml:2: weight: \"1kg\" is not a number"},
        {"<Knob tint='mauve'/>", "Test.xml:2: tint: \"mauve\" is not a colour"},
        {"<Knob style='odd'/>", "Test.xml:2: there is no style 'odd'"},
        {"<Knob style='loop'/>", "shared.xml:4: this style is its own base"},
        {"<Knob caption='$x'/>", "Test.xml:2: there is no parameter $x"},
        {"<Knob into='foot'/>", "Test.xml:2: into: there is no <Content"},
        {"<Node layer='Attic'/>", "Test.xml:2: layer: there is no layer"},
        {"<Node component='Dsek'/>", "Test.xml:2: component: no component is declared as Dsek"},
        {"<Node component='Desk' side='Up'/>", "Test.xml:2: side: \"Up\" is not one of Left, Right"},
        {"<Node component='Desk' lamp='gone'/>", "Test.xml:2: lamp: there is no node 'gone'"},
        {"<Node component='StrictDesk'/>", "Test.xml:2: nothing is bound to StrictDesk.key"},
        {"<Entry of='pages' number='1'/>", "Test.xml:1: nothing is bound to Desk.pages[0].tab"},
        {"<Node bind='knob'/>", "Test.xml:2: bind: there is no Knob"},
        {"<Knob bind='numbers'/>", "Test.xml:2: bind: no enclosing component"},
        {"<Knob bind='knob'/>\n<Knob bind='knob'/>", "Test.xml:3: bind: no enclosing component"},
        {"<Knob onPress='Shout'/>", "Test.xml:2: onPress: no component in reach declares the handler Shout"},
        {"<Knob onPress='Count'/>", "Test.xml:2: onPress: Count takes 1 argument"},
        {"<Knob onPress='Count(x)'/>", "Test.xml:2: onPress: \"x\" is not a whole number"},
        {"<Bad/>", "shared.xml:3: weight: \"x\" is not a number (used at area/Test.xml:2)"},
    };
    for (const auto& [inner, message] : cases) {
        EXPECT_THAT([&] { Build("<Node component='Desk'>\n" + inner + "</Node>"); },
                    testing::ThrowsMessage<LayoutError>(HasSubstr(message)));
    }
    Engine::Instance().Step(0);
    EXPECT_EQ(Scene::LiveNodeCount(), 0);
}

}  // namespace
}  // namespace engine
