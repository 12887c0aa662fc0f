#pragma once

#include <memory>
#include <string_view>
#include <vector>

namespace tyrsk::DataUtil {

/// Copies a record that is held by a shared pointer. Returns null for null.
template <class T>
std::shared_ptr<std::remove_const_t<T>> DeepCopy(const std::shared_ptr<T>& obj) {
    return obj ? std::make_shared<std::remove_const_t<T>>(*obj) : nullptr;
}

/// Reads a text such as "1|2;3|4" as rows of cells. T is int, float or std::string. Every row gets the length of the
/// first row. A cell that is missing or not a number becomes 0. A text with fewer than three characters has no rows.
template <class T>
std::vector<std::vector<T>> EncodeStringWithSign(std::string_view str, char splittingSymbol, char connectSymbol);

}  // namespace tyrsk::DataUtil
