#pragma once

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "engine/script/ScriptClass.h"

namespace engine {

/// Gives scripts access to a reflected record (REFLECT), or to a record or an array inside one. Array indexes start at
/// 1, and text fields are strings.
class RecordObject final : public HostObject {
public:
    enum class Access { ReadOnly, Writable };

    RecordObject(const TypeInfo& type, Locator locate, Access access, Any boxed = {})
        : type(type), locate(std::move(locate)), access(access), boxed(std::move(boxed)) {}

    /// Creates a record, and sets the fields that the table `fields` contains. `fields` may also be nil.
    static std::shared_ptr<RecordObject> Create(const TypeInfo& type, const ScriptValue& fields = {});
    /// Returns a read-only reference to a record that exists longer than any script, such as one of a table. Returns
    /// nil for null.
    static ScriptValue Lasting(const TypeInfo& type, const void* record);
    /// Returns null for a value that is not a record.
    static const RecordObject* Of(const ScriptValue& value);

    ConstDataObjectRef Read() const { return {type, Locate()}; }
    /// Throws for a read-only record.
    DataObjectRef Edit() const;

    std::string TypeName() const override;
    const void* Identity() const override { return locate(); }
    Any ToAny() const override { return boxed; }
    ScriptValue Get(const ScriptValue& key) const override;
    void Set(const ScriptValue& key, const ScriptValue& value) const override;
    int64_t Length() const override;

private:
    void* Locate() const;
    ScriptValue View(const TypeInfo& type, Locator locate) const;

    const TypeInfo& type;
    Locator locate;
    Access access;
    Any boxed;
};

}  // namespace engine
