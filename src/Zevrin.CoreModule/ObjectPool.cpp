#include "Zevrin.CoreModule/ObjectPool.h"

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/TypeName.h"

namespace zevrin {

IObjectPool::IObjectPool(const std::type_info& type) : mItemName(FullTypeName(type)) {}

std::string IObjectPool::ToString() const {
    return Format("ObjectPool<{0}>[size = {1}]", WithoutNamespaces(mItemName), Count());
}

void IObjectPool::LogNull() const {
    Logger::Error("ObjectPool<{0}> put null!", mItemName);
}

void IObjectPool::LogFull(int capacity) const {
    Logger::Error("ObjectPool<{0}> is full!! capacity = {1}", mItemName, capacity);
}

}  // namespace zevrin
