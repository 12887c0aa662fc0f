#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Box.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Something that can look selected. It keeps the layout's look until the first change.
class SelectableShow : public Component {
public:
    using SelectChangedEvent = Event<bool>;

    bool Selected() const { return selected; }
    /// Does nothing when it is no change.
    void SetSelected(bool bSelect, bool isInvokeSelecteChangedEvent = false);
    void ChangeSelect(bool isInvokeSelecteChangedEvent = false) { SetSelected(!selected, isInvokeSelecteChangedEvent); }
    Box* rectTransform() const { return Box::Of(GetNode()); }

    virtual void OnShowSelected() = 0;
    virtual void OnShowDeselected() = 0;

    SelectChangedEvent OnSelecteChanged;
    /// These take the same look; their own flags and events are left alone.
    std::vector<Ref<SelectableShow>> childShows;

private:
    DECLARED(SelectableShow);

    bool selected = false;
};

/// Swaps the sprite and the colour of the image on its node.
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

/// Swaps the colour of the graphic on its node.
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

/// Flips when clicked, with the event: `<Switch>`.
class SelectableButton : public SelectableImage, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent&) override;
};

}  // namespace tyrsk
