#include "Zevrin.CoreModule/Any.h"

#include <cstdint>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/TypeName.h"

namespace zevrin {
namespace {

template <class T, class... Others>
std::string TextOfFirstMatch(const Any& any) {
    if (const T* value = any.TryAs<T>()) return ToText(*value);
    if constexpr (sizeof...(Others) > 0) return TextOfFirstMatch<Others...>(any);
    return FullTypeName(any.Type());
}

}  // namespace

std::string Any::ToString() const {
    if (!HasValue()) return {};
    return TextOfFirstMatch<std::string, int32_t, int64_t, int16_t, uint8_t, uint32_t, uint64_t, float, double, bool>(
        *this);
}

bool Any::operator==(const Any& other) const {
    return mBox == other.mBox || (Type() == other.Type() && mBox->Equals(*other.mBox));
}

void Any::ThrowBadCast(const std::type_info& wanted) const {
    throw InvalidCastError(
        Format("expected {0} but found {1}", FullTypeName(wanted), HasValue() ? FullTypeName(Type()) : "nothing"));
}

}  // namespace zevrin
