/*
 * Gathers the ClassListEntry objects as they are constructed, and later passes their types and
 * codes to the TypeCodeTable. Entries constructed after that pass are not picked up by
 * EnsureInitialized.
 */
#include "gameProtocal/__ClassList.h"

#include <atomic>
#include <mutex>
#include <vector>

#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "gameProtocal/registry/ClassListEntry.h"

namespace tyrsk {
namespace {

// The list is created on first use, because constructors in different source files run in no fixed
// order.
std::vector<const ClassListEntry*>& Entries() {
    static std::vector<const ClassListEntry*> entries;
    return entries;
}

std::atomic<bool> initialized = false;

}  // namespace

ClassListEntry::ClassListEntry(const zevrin::TypeInfo& (*type)(), int32_t code) : type(type), code(code) {
    Entries().push_back(this);
}

void __ClassList::OnRuntimeInitialize() {
    for (const ClassListEntry* entry : Entries()) zevrin::TypeCodeTable::Current().AddType(entry->type(), entry->code);
    initialized = true;
}

void __ClassList::EnsureInitialized() {
    static std::mutex mutex;
    // Held during the whole registration, so that a second caller returns only when the table is
    // filled.
    const std::lock_guard lock(mutex);
    if (!initialized) OnRuntimeInitialize();
}

}  // namespace tyrsk
