#include "gameBase/tools/DataUtil.h"

#include <string>

#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace tyrsk::DataUtil {
namespace {

constexpr int kShortestTable = 3;

std::vector<std::string_view> SplitAt(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) {
        pieces.push_back(text.substr(0, end));
    }
    pieces.push_back(text);
    return pieces;
}

void ReadCell(std::string_view text, int& cell) {
    cell = zevrin::TryParseInt(text).value_or(0);
}

void ReadCell(std::string_view text, float& cell) {
    cell = zevrin::TryParseFloat(text).value_or(0);
}

void ReadCell(std::string_view text, std::string& cell) {
    cell = text;
}

}  // namespace

template <class T>
std::vector<std::vector<T>> EncodeStringWithSign(std::string_view str, char splittingSymbol, char connectSymbol) {
    std::vector<std::vector<T>> rows;
    if (zevrin::Utf16Length(str) < kShortestTable) return rows;
    for (const std::string_view line : SplitAt(str, splittingSymbol)) {
        const std::vector<std::string_view> cells = SplitAt(line, connectSymbol);
        std::vector<T>& row = rows.emplace_back(rows.empty() ? cells.size() : rows[0].size());
        for (size_t i = 0; i < row.size() && i < cells.size(); ++i) ReadCell(cells[i], row[i]);
    }
    return rows;
}

template std::vector<std::vector<int>> EncodeStringWithSign(std::string_view, char, char);
template std::vector<std::vector<float>> EncodeStringWithSign(std::string_view, char, char);
template std::vector<std::vector<std::string>> EncodeStringWithSign(std::string_view, char, char);

}  // namespace tyrsk::DataUtil
