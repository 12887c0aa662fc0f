#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Random.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class InputField;
}

namespace tyrsk {

/// The input of a family's generation names, with one character for each generation.
class GenealogyInfo : public Component {
public:
    /// If the input is invalid, shows the reason in a message box and returns nothing.
    std::optional<std::string> GetGenealogyInputContent() const;
    void Show(bool show) { SetActive(show); }
    /// Fills the fields with random names.
    void OnRandomClick();

private:
    DECLARED(GenealogyInfo);

    std::optional<std::string> CheckGenealogyInputError() const;

    std::vector<Ref<InputField>> genealogyInput;
    Random random;
};

}  // namespace tyrsk
