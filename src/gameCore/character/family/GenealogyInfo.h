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

/// The input of a family's generation names, with one character for each generation. It starts with a random proposal.
class GenealogyInfo : public Component {
public:
    /// If the input is invalid, shows the reason in a message box and returns nothing.
    std::optional<std::string> GetGenealogyInputContent() const;
    void Show(bool show) { SetActive(show); }
    void OnRandomClick();

private:
    DECLARED(GenealogyInfo);

    void OnCreate() override { OnRandomClick(); }
    void OnEnable() override { ShowProposal(); }
    void ShowProposal();
    std::optional<std::string> CheckGenealogyInputError() const;

    std::vector<Ref<InputField>> genealogyInput;
    Random random;
    std::string genealogy;
};

}  // namespace tyrsk
