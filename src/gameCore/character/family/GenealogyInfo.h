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

/// A family's generation names: an input of one character for each generation, filled with a random proposal.
class GenealogyInfo : public Component {
public:
    /// None after a message box has said what is wrong.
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
