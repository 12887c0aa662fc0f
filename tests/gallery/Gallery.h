#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <map>
#include <string>

#include "support/game/GameTest.h"

/// Defines an entry of the gallery. The body brings something onto the screen with the functions of GameTest. The
/// gallery then checks the screen and saves it as build/gallery/NAME.png.
///
///     GALLERY(BagView) { OpenView("BagView"); }
#define GALLERY(Name) GALLERY_WITH(::support::GameTest, Name)
/// Defines an entry for a screen that appears before the game starts, without GameUI.
#define APP_GALLERY(Name) GALLERY_WITH(::support::AppTest, Name)
/// Defines an entry with a fixture of your own, which must derive from testing::Test and support::Driver.
#define GALLERY_WITH(Fixture, Name)                                                                                  \
    struct Name##GalleryEntry final : ::gallery::Entry<Fixture> {                                                    \
        void Compose() override;                                                                                     \
    };                                                                                                               \
    static const bool k##Name##InGallery =                                                                           \
        ::gallery::Register(#Name, __FILE__, __LINE__, []() -> ::testing::Test* { return new Name##GalleryEntry; }); \
    void Name##GalleryEntry::Compose()

namespace gallery {

/// The interface of all entries, independent of their fixtures. The message fuzzer uses it to attack every picture
/// (fuzz/Victim.h).
class Sitting {
public:
    /// Called for each picture. `variant` is empty for the entry's last picture.
    using Viewer = std::function<void(support::Driver& driver, const std::string& variant)>;

    virtual ~Sitting() = default;
    /// Runs the entry's body outside a test, and calls `viewer` for each picture.
    virtual void Sit(Viewer viewer) = 0;
};

/// Creates an entry. The returned test is also a Sitting.
using Maker = testing::Test* (*)();
const std::map<std::string, Maker>& Entries();
bool Register(const char* name, const char* file, int line, Maker make);

/// Checks and saves the pictures of the running test, and writes its record file for the coverage test.
void FillAlbum(const std::function<void(Sitting::Viewer)>& show);

template <class Fixture>
class Entry : public Fixture, public Sitting {
protected:
    virtual void Compose() = 0;

    /// Takes an additional picture, such as one of another tab, and saves it as NAME-variant.png.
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
