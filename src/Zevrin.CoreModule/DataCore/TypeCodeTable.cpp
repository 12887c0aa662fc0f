#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"

#include <mutex>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"

namespace zevrin {

TypeCodeTable& TypeCodeTable::Current() {
    static TypeCodeTable table;
    return table;
}

void TypeCodeTable::AddType(const TypeInfo& type, int32_t code) {
    const std::unique_lock lock(lockObject);
    if (const auto existing = typeCodeDic.find(&type); existing != typeCodeDic.end() && existing->second != code) {
        Logger::Error("[{0}]duplicate add![{1},{2}]", type.fullName, code, existing->second);
    } else if (const auto holder = codeTypeDic.find(code); holder != codeTypeDic.end()) {
        Logger::Error("[{0},{1}] typeCode[{2}] conflit!", holder->second->fullName, type.fullName, code);
    } else {
        typeCodeDic[&type] = code;
        codeTypeDic[code] = &type;
        types.push_back(&type);
    }
}

int32_t TypeCodeTable::TryGetCode(const TypeInfo& type) const {
    const std::shared_lock lock(lockObject);
    const auto entry = typeCodeDic.find(&type);
    return entry == typeCodeDic.end() ? 0 : entry->second;
}

const TypeInfo* TypeCodeTable::TryGetType(int32_t code) const {
    const std::shared_lock lock(lockObject);
    const auto entry = codeTypeDic.find(code);
    return entry == codeTypeDic.end() ? nullptr : entry->second;
}

std::vector<const TypeInfo*> TypeCodeTable::Types() const {
    const std::shared_lock lock(lockObject);
    return types;
}

std::string TypeCodeTable::ToFormatString(std::string_view nlIndent) const {
    std::string text = "{\r\n";
    for (const TypeInfo* type : Types()) {
        text += Format("{0}\t{1:D5} : {2},\r\n", nlIndent, TryGetCode(*type), type->fullName);
    }
    return text.append(nlIndent).append("}");
}

}  // namespace zevrin
