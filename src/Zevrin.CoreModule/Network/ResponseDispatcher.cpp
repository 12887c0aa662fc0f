#include "Zevrin.CoreModule/Network/ResponseDispatcher.h"

#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "Zevrin.CoreModule/Logger.h"

namespace zevrin {

void ResponseDispatcher::Register(const TypeInfo& type, INetRecivedCallBack callback) {
    const int32_t code = TypeCodeTable::Current().TryGetCode(type);
    if (code == 0) return Logger::Error("TryGetCode failed![{0}]", type.name);
    handlerDic[code] = std::move(callback);
}

bool ResponseDispatcher::Dispatch(Packet& p) {
    const auto entry = handlerDic.extract(p.msgDataTypeCode);
    if (!entry) return false;
    entry.mapped()(p);
    return true;
}

}  // namespace zevrin
