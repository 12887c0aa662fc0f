#pragma once

#include <memory>
#include <string_view>
#include <vector>

namespace tyrsk::DataUtil {

/// Records are plain values, so only a shared one needs this to get a copy of its own. Null gives null.
template <class T>
std::shared_ptr<std::remove_const_t<T>> DeepCopy(const std::shared_ptr<T>& obj) {
    return obj ? std::make_shared<std::remove_const_t<T>>(*obj) : nullptr;
}

/// Reads "1|2;3|4" as rows of cells; T is int, float or std::string. Every row is as long as the first, and a cell
/// that is missing or no number is 0. A text of fewer than three characters has no rows.
template <class T>
std::vector<std::vector<T>> EncodeStringWithSign(std::string_view str, char splittingSymbol, char connectSymbol);

}  // namespace tyrsk::DataUtil
