#pragma once

#include <string>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"

namespace tyrsk {

/// The emoji picker of the chat window. It covers the screen, so that a click beside the emoji hides it.
class EmojiSelectView : public TouchIntercept, public ClickHandler {
public:
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void ShowOrHide();

    void OnPointerClick(const PointerEvent&) override { Hide(); }

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { Hide(); }
};

/// A button that inserts the text of its label into the chat input.
class EmojiItem : public Component, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;

    std::string emojiStr;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
