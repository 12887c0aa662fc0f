#include "sandbox/Rules.h"

#include <map>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"

namespace sandbox {
namespace {

std::map<int32_t, Answer>& Answers() {
    static std::map<int32_t, Answer> answers;
    return answers;
}

}  // namespace

bool Rules::AddAnswer(int32_t code, Answer answer) {
    if (Answers().emplace(code, std::move(answer)).second) return true;
    throw InvalidOperationError(Format("two answers to the request with the code {0}", code));
}

const Answer* Rules::FindAnswer(int32_t code) {
    const auto entry = Answers().find(code);
    return entry == Answers().end() ? nullptr : &entry->second;
}

}  // namespace sandbox
