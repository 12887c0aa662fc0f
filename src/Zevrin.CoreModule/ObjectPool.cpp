#include "Zevrin.CoreModule/ObjectPool.h"

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/TypeName.h"

namespace zevrin {

std::string IObjectPool::ToString() const {
    return Format("ObjectPool<{0}>[size = {1}]", ShortTypeName(mType), Count());
}

void IObjectPool::LogNull() const {
    Logger::Error("ObjectPool<{0}> put null!", FullTypeName(mType));
}

void IObjectPool::LogFull(int capacity) const {
    Logger::Error("ObjectPool<{0}> is full!! capacity = {1}", FullTypeName(mType), capacity);
}

}  // namespace zevrin
