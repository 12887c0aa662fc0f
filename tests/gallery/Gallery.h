#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <map>
#include <string>

#include "support/game/GameTest.h"

/// An entry of the gallery. Its body brings something onto the screen, with all the means of GameTest; the screen is
/// then checked and saved as build/gallery/NAME.png.
///
///     GALLERY(BagView) { OpenView("BagView"); }
#define GALLERY(Name) GALLERY_WITH(::support::GameTest, Name)
/// For a screen from before the game, without GameUI.
#define APP_GALLERY(Name) GALLERY_WITH(::support::AppTest, Name)
/// On a fixture of the area's own, which derives from testing::Test and support::Driver.
#define GALLERY_WITH(Fixture, Name)                                                                                  \
    struct Name##GalleryEntry final : ::gallery::Entry<Fixture> {                                                    \
        void Compose() override;                                                                                     \
    };                                                                                                               \
    static const bool k##Name##InGallery =                                                                           \
        ::gallery::Register(#Name, __FILE__, __LINE__, []() -> ::testing::Test* { return new Name##GalleryEntry; }); \
    void Name##GalleryEntry::Compose()

namespace gallery {

/// An entry, whatever its fixture. The message fuzzer attacks each picture of each one (fuzz/Victim.h).
class Sitting {
public:
    /// `variant` is empty for the entry's last picture.
    using Viewer = std::function<void(support::Driver& driver, const std::string& variant)>;

    virtual ~Sitting() = default;
    /// Runs the body outside a test, and calls `viewer` at each picture.
    virtual void Sit(Viewer viewer) = 0;
};

/// What each makes is a Sitting too.
using Maker = testing::Test* (*)();
const std::map<std::string, Maker>& Entries();
bool Register(const char* name, const char* file, int line, Maker make);

/// Checks and saves the pictures of the running test, and notes what they showed for the test that no layout is left
/// out.
void FillAlbum(const std::function<void(Sitting::Viewer)>& show);

template <class Fixture>
class Entry : public Fixture, public Sitting {
protected:
    virtual void Compose() = 0;

    /// One more picture on the way, such as of another tab: NAME-variant.png.
    void Picture(const std::string& variant) { onPicture(*this, variant); }

private:
    void TestBody() override {
        FillAlbum([this](Viewer viewer) { ShowTo(std::move(viewer)); });
    }
    void Sit(Viewer viewer) override {
        this->SetUp();
        ShowTo(std::move(viewer));
    }
    void ShowTo(Viewer viewer) {
        onPicture = std::move(viewer);
        Compose();
        Picture({});
    }

    Viewer onPicture;
};

}  // namespace gallery
