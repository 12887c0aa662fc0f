#pragma once

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "engine/script/ScriptClass.h"

namespace engine {

/// A view of a reflected record (REFLECT), or of a record or an array within one. Arrays count from 1, and text
/// fields are texts.
class RecordObject final : public HostObject {
public:
    enum class Access { ReadOnly, Writable };

    RecordObject(const TypeInfo& type, Locator locate, Access access, Any boxed = {})
        : type_(type), locate_(std::move(locate)), access_(access), boxed_(std::move(boxed)) {}

    /// A new record, with the fields that the table `fields` (or nil) gives.
    static std::shared_ptr<RecordObject> Create(const TypeInfo& type, const ScriptValue& fields = {});
    /// A record that outlives every script, such as a table's; nil for null.
    static ScriptValue Lasting(const TypeInfo& type, const void* record);
    /// Null for anything but a record.
    static const RecordObject* Of(const ScriptValue& value);

    ConstDataObjectRef Read() const { return {type_, Locate()}; }
    /// Throws for a read-only one.
    DataObjectRef Edit() const;

    std::string TypeName() const override;
    const void* Identity() const override { return locate_(); }
    Any ToAny() const override { return boxed_; }
    ScriptValue Get(const ScriptValue& key) const override;
    void Set(const ScriptValue& key, const ScriptValue& value) const override;
    int64_t Length() const override;

private:
    void* Locate() const;
    ScriptValue View(const TypeInfo& type, Locator locate) const;

    const TypeInfo& type_;
    Locator locate_;
    Access access_;
    Any boxed_;
};

}  // namespace engine
