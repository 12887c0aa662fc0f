#include "gameConfigs/GAMECFG.h"

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/Strings.h"

REFLECT(tyrsk::GAMECFG);

namespace tyrsk {
namespace {

using namespace zevrin;

template <class T>
bool Store(void* field, std::optional<T> value) {
    if (value) *static_cast<T*>(field) = *value;
    return value.has_value();
}

bool Convert(std::string_view text, const TypeInfo& type, void* field) {
    if (&type == &TypeOf<bool>()) return Store(field, TryParseBool(text));
    if (&type == &TypeOf<int32_t>()) return Store(field, TryParseInt(text));
    if (&type == &TypeOf<float>()) return Store(field, TryParseFloat(text));
    if (&type == &TypeOf<std::string>()) return Store(field, std::optional<std::string>(text));
    return false;
}

}  // namespace

GAMECFG& GAMECFG::Instance() {
    return Runtime::Current().Get<GAMECFG>();
}

void GAMECFG::LoadConfig(std::string_view text) {
    if (!text.empty()) JsonHelper::Overwrite(text, *this);
}

std::optional<std::string> GAMECFG::Set(std::string_view var, std::optional<std::string_view> val) {
    const FieldInfo* field = TypeOf<GAMECFG>().FindField(var);
    if (!field) return Format("未找到变量[{0}]", var);
    if (!val) return Format("值类型错误[{0}]", val);
    if (!Convert(*val, *field->type, field->In(this))) return Format("转换错误[{0}]->[{1}]", var, val);
    return std::nullopt;
}

}  // namespace tyrsk
