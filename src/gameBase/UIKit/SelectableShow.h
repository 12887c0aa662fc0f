#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Box.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The base class of components that look different while selected. The look of the layout stays until the first
/// change.
class SelectableShow : public Component {
public:
    using SelectChangedEvent = Event<bool>;

    bool Selected() const { return selected; }
    /// Does nothing when the state does not change.
    void SetSelected(bool bSelect, bool isInvokeSelecteChangedEvent = false);
    void ChangeSelect(bool isInvokeSelecteChangedEvent = false) { SetSelected(!selected, isInvokeSelecteChangedEvent); }
    Box* rectTransform() const { return Box::Of(GetNode()); }

    virtual void OnShowSelected() = 0;
    virtual void OnShowDeselected() = 0;

    SelectChangedEvent OnSelecteChanged;
    /// Their look follows this component's. Their own `selected` and events do not change.
    std::vector<Ref<SelectableShow>> childShows;

private:
    DECLARED(SelectableShow);

    bool selected = false;
};

/// Changes the sprite and the colour of its node's image.
class SelectableImage : public SelectableShow {
public:
    void OnShowSelected() override { Show(SelectedSprite, SelectedColor); }
    void OnShowDeselected() override { Show(NormalSprite, NormalColor); }

    Color SelectedColor;
    SpritePtr SelectedSprite;
    Color NormalColor;
    SpritePtr NormalSprite;

private:
    void Show(const SpritePtr& sprite, const Color& color);
};

/// Changes the colour of its node's graphic.
class SelectableColor : public SelectableShow {
public:
    void OnShowSelected() override { Show(SelectedColor); }
    void OnShowDeselected() override { Show(mNormalColor); }

    Color SelectedColor;
    Color mNormalColor;

private:
    void Show(const Color& color);
};

/// Shows its node only while selected.
class SelectableShowObject : public SelectableShow {
public:
    void OnShowSelected() override { SetActive(true); }
    void OnShowDeselected() override { SetActive(false); }
};

/// Switches between selected and not selected when it is clicked, and raises OnSelecteChanged: `<Switch>`.
class SelectableButton : public SelectableImage, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;
};

}  // namespace tyrsk
