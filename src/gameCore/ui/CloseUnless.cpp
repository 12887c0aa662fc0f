#include "gameCore/ui/CloseUnless.h"

#include "engine/scene/Routine.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/dialogs/MenuPopup.h"

namespace tyrsk {
namespace {

template <class Shown>
Routine Watch(Shown* shown, std::function<bool()> isWanted, void (Shown::*close)()) {
    co_await Until(std::not_fn(std::move(isWanted)));
    (shown->*close)();
}

}  // namespace

void CloseUnless(GameView* view, std::function<bool()> isWanted) {
    view->StartRoutine(Watch(view, std::move(isWanted), &GameView::Close));
}

void CloseUnless(MenuPopup* menu, std::function<bool()> isWanted) {
    menu->StartRoutine(Watch(menu, std::move(isWanted), &MenuPopup::Hide));
}

}  // namespace tyrsk
