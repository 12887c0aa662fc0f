#pragma once

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "app/hotfix/ModuleObject.h"

namespace tyrsk {

/// Lets an object of the hot-fix module act as a message. An operation that the object lacks does nothing.
class HotDataObjectAdapter final : public HotDataObject {
public:
    explicit HotDataObjectAdapter(ScriptRef instance) : instance(std::move(instance)) {}

    void Encode(IWritableBuffer& bw) const override { instance.Call("Encode", ScriptLoan(bw).View()); }
    void Decode(IReadableBuffer& br) override { instance.Call("Decode", ScriptLoan(br).View()); }
    void Clear() override { instance.Call("Clear"); }
    void ReleaseToCache() override { instance.Call("ReleaseToCache"); }
    std::string ToFormatString(std::string_view indent) const override {
        return instance.CallForText("ToFormatString", indent);
    }
    /// Uses the low 32 bits, so that the module can write the code as a signed or an unsigned number.
    int32_t GetTypeCode() const override { return int32_t(instance.Call("GetTypeCode").value_or(0).AsInteger()); }
    /// Returns the result of the object's "ToString", or else the name of its class.
    std::string ToString() const { return instance.Call("ToString").value_or(instance.ClassName()).ToString(); }

private:
    ModuleObject instance;
};

}  // namespace tyrsk
