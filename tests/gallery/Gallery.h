#pragma once

#include <set>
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

bool Register(const char* name, const char* file, int line, testing::Test* (*make)());

/// Checks and saves one entry's pictures, and notes what they showed for the test that no layout is left out.
class Album {
public:
    /// Named after the running test.
    Album();
    void Add(support::Driver& driver, const std::string& pictureName);
    void Close() const;
    const std::string& Name() const { return name; }

private:
    std::string name;
    std::set<std::string> shownWindows;
};

template <class Fixture>
class Entry : public Fixture {
protected:
    virtual void Compose() = 0;

    /// One more picture on the way, such as of another tab: NAME-variant.png.
    void Picture(const std::string& variant) { album.Add(*this, album.Name() + "-" + variant); }

private:
    void TestBody() override {
        Compose();
        album.Add(*this, album.Name());
        album.Close();
    }

    Album album;
};

}  // namespace gallery
