// Labels that show the value of a slider.
#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

// Keeps a label in step with a slider and leaves the text to the subclass. Refresh may use
// `bindSlider` without a check, because OnStart returns before the first call if the slider or the
// label is missing.
class SliderLabel : public Component {
protected:
    virtual void Refresh(Label& label) = 0;

    Ref<Slider> bindSlider;

private:
    DECLARED(SliderLabel);

    void OnStart() override {
        Label* label = GetNode()->Get<Label>();
        if (!label || !bindSlider) return;
        bindSlider->onChange.Add(label, [this, label] { Refresh(*label); });
        // The listener covers later changes, so the starting value has to be shown here.
        Refresh(*label);
    }
};

COMPONENT(SliderLabel, Component) {
    OPTIONAL(bindSlider);
}

/// Shows the value in a format such as "{0}%".
class SliderBindingText : public SliderLabel {
    DECLARED(SliderBindingText);

    void Refresh(Label& label) override {
        // An empty format leaves the text of the layout in place.
        if (stringFormat.empty()) return;
        const float value = bindSlider->Value();
        // A slider with whole steps passes an int, so its text does not depend on how floats are
        // formatted.
        label.SetText(bindSlider->WholeNumbers() ? Format(stringFormat, ToInt(value)) : Format(stringFormat, value));
    }

    std::string stringFormat;
};

COMPONENT(SliderBindingText, SliderLabel) {
    FIELD(stringFormat);
}

/// Shows one of several words, which are spread evenly from 0 to the slider's maximum.
class SliderBindingText2 : public SliderLabel {
    DECLARED(SliderBindingText2);

    void Refresh(Label& label) override {
        // Also prevents a division by zero below.
        if (stringOptions.empty() || bindSlider->Max() <= 0) return;
        const int last = int(stringOptions.size()) - 1;
        // With three words and a maximum of 4, `last` is 2, so the value 2 gives 2 * 2 / 4 = 1,
        // the second word, and 4 gives the third.
        const int index = RoundToInt(bindSlider->Value() * float(last) / bindSlider->Max());
        // The clamp covers values below 0, which a slider with a negative minimum can have.
        label.SetText(stringOptions[std::clamp(index, 0, last)]);
    }

    std::vector<std::string> stringOptions;
};

COMPONENT(SliderBindingText2, SliderLabel) {
    FIELD(stringOptions);
}

}  // namespace tyrsk
