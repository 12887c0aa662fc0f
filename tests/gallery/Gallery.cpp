#include "gallery/Gallery.h"

#include <set>
#include <sstream>

#include "engine/layout/LayoutLibrary.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/ui/Arranger.h"
#include "engine/ui/Box.h"
#include "engine/ui/Control.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/ScrollView.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/GameView.h"
#include "support/game/Reach.h"

namespace gallery {

using namespace tyrsk;
using testing::IsEmpty;
namespace {

// Every entry runs in its own process and writes a record file for the coverage test below. Each line of the file
// begins with one of these words.
const std::string kUsed = "used ";
const std::string kShown = "shown ";
const std::string kUnplaced = "unplaced ";

/// The client area of a maximised window on a small display.
constexpr Vec2 kLowScreen{1366, 697};
/// Windows higher than this on the low screen are also saved as a picture at that size.
constexpr float kTallWindow = 660;

constexpr Color kMeadow = Color::FromRgba(0x6b8f63ff);

std::map<std::string, Maker>& Makers() {
    static std::map<std::string, Maker> makers;
    return makers;
}

std::string RecordPath(const std::string& entryName) {
    return support::BuildPath("gallery-records/" + entryName);
}

/// The names of the views and confirmation boxes.
std::set<std::string> Windows(Inactive inactive) {
    std::set<std::string> names;
    const auto ui = GameUI::Instance();
    if (!ui) return names;
    for (GameView* view : ui->GetNode()->AllInChildren<GameView>(inactive)) names.insert(view->GetNode()->Name());
    for (auto* box : ui->GetNode()->AllInChildren<GameConfirmBox>(inactive)) names.insert(box->GetNode()->Name());
    return names;
}

/// Returns every line of the record files, with the number of entries that wrote it.
std::map<std::string, size_t> ReadRecords() {
    std::map<std::string, size_t> counts;
    for (const auto& [name, make] : Entries()) {
        EXPECT_TRUE(Files::Exists(RecordPath(name))) << "the entry " << name << " has not run";
        std::istringstream record(Files::ReadAllText(RecordPath(name)));
        for (std::string line; std::getline(record, line);) ++counts[line];
    }
    return counts;
}

/// Returns the HUD node that covers the middle of `node`, or null.
const Node* Cover(Node* node) {
    const Vec2 centre = Box::Of(node)->ScreenRect().Center();
    const Node* hit = HitTest(centre);
    const auto ui = GameUI::Instance();
    return ui && hit && hit->IsWithin(ui->mainUINode.Get()) && !support::Reaches(node, centre) ? hit : nullptr;
}

/// Allows one pixel for rounding.
bool Holds(const Rect& outer, const Rect& inner) {
    const Rect room = Rect::FromMinMax(outer.Min() - 1.0f, outer.Max() + 1.0f);
    return room.Contains(inner.Min()) && room.Contains(inner.Max());
}

/// Checks that rows, columns and grids are large enough for their items, except where the items scroll.
void ExpectNoSpill(Node* node) {
    if (!node->IsActiveInHierarchy() || node->Get<ScrollView>()) return;
    for (Node* child : node->Children()) {
        const Box* box = child->Get<Box>();
        if (node->Get<Arranger>() && box && !box->IsFloating() && child->IsActiveInHierarchy()) {
            EXPECT_TRUE(Holds(Box::Of(node)->ScreenRect(), box->ScreenRect()))
                << child->Path() << " spills out of what arranges it";
        }
        ExpectNoSpill(child);
    }
}

/// Checks that window frames and controls fit on a low screen and that the HUD does not cover them. Skips parts that
/// scroll, fill the screen's height or are already covered. Saves a picture of the highest windows at that size.
void ExpectRoomOnLowScreen(support::Driver& driver, const std::string& pictureName) {
    const Vec2 size = Screen::Size();
    const std::vector<Node*> frames = driver.FindAll("frame");
    std::vector<Node*> nodes = frames;
    std::ranges::copy_if(support::ShownControls(), std::back_inserter(nodes), &Node::Get<Control>);
    std::vector<Ref<Node>> parts;
    for (Node* node : nodes) {
        const bool fills = Box::Of(node)->ScreenRect().height >= size.y;
        if (!fills && !node->FindInParents<ScrollView>() && !Cover(node)) parts.emplace_back(node);
    }

    Screen::SetResolution(int(kLowScreen.x), int(kLowScreen.y));
    driver.Step(2);
    for (const Ref<Node>& part : parts) {
        if (!part || !part->IsActiveInHierarchy()) continue;
        EXPECT_TRUE(Holds({0, 0, kLowScreen.x, kLowScreen.y}, Box::Of(part.Get())->ScreenRect()))
            << part->Path() << " does not fit on a low screen";
        if (const Node* cover = Cover(part.Get())) ADD_FAILURE() << cover->Path() << " covers " << part->Path();
    }
    for (const char* root : {"frame", "mainui"}) std::ranges::for_each(driver.FindAll(root), ExpectNoSpill);
    const auto isTall = [](const Node* frame) { return Box::Of(frame)->ScreenRect().height > kTallWindow; };
    if (std::ranges::any_of(frames, isTall)) driver.SavePicture(pictureName + "-1366x697");
    Screen::SetResolution(int(size.x), int(size.y));
    driver.Step(2);
}

void TakePicture(support::Driver& driver, const std::string& pictureName) {
    support::FinishLoading(driver);
    // Without a camera, puts the colour of a map behind the picture, so that translucent parts look as they do in the
    // game.
    Node* backdrop = Camera::Main() ? nullptr : Node::Create("backdrop");
    if (backdrop) backdrop->Add<Camera>()->background = kMeadow;
    const std::string path = driver.SavePicture(pictureName);
    if (backdrop) backdrop->Destroy();

    EXPECT_THAT(driver.OverflowingLabels(), IsEmpty()) << "labels overflow their boxes in " << path;
    ExpectRoomOnLowScreen(driver, pictureName);
    EXPECT_THAT(StringConfig::TakeMissingKeys(), IsEmpty()) << "content/texts lacks keys for " << path;
}

}  // namespace

const std::map<std::string, Maker>& Entries() {
    return Makers();
}

bool Register(const char* name, const char* file, int line, Maker make) {
    Makers().emplace(name, make);
    testing::RegisterTest("Gallery", name, nullptr, nullptr, file, line, make);
    return true;
}

void FillAlbum(const std::function<void(Sitting::Viewer)>& show) {
    const std::string name = testing::UnitTest::GetInstance()->current_test_info()->name();
    Files::Remove(RecordPath(name));
    std::set<std::string> shownWindows;
    show([&](support::Driver& driver, const std::string& variant) {
        TakePicture(driver, variant.empty() ? name : name + "-" + variant);
        shownWindows.merge(Windows(Inactive::Skip));
    });

    std::ostringstream record;
    const LayoutLibrary& library = LayoutLibrary::Instance();
    for (const std::string& file : library.UsedFiles()) record << kUsed << file << '\n';
    for (const std::string& window : shownWindows) record << kShown << window << '\n';
    for (const std::string& message : library.UnplacedAdditions()) record << kUnplaced << message << '\n';
    Files::WriteAllText(RecordPath(name), record.str());
}

// CTest runs this test after all entries of the gallery.
using GalleryCoverage = support::GameTest;
TEST_F(GalleryCoverage, EveryLayoutIsShown) {
    const auto records = ReadRecords();
    for (const std::string& path : Files::ListBelow(support::SourcePath("content/layouts"))) {
        if (!path.ends_with(".xml")) continue;
        EXPECT_TRUE(records.contains(kUsed + "content/layouts/" + path)) << "no entry of the gallery shows " << path;
    }
    for (const std::string& prePlaced : Windows(Inactive::Include)) {
        EXPECT_TRUE(records.contains(kShown + prePlaced)) << "no entry of the gallery opens " << prePlaced;
    }
    for (const auto& [line, count] : records) {
        EXPECT_FALSE(line.starts_with(kUnplaced) && count >= Entries().size()) << line;
    }
}

}  // namespace gallery
