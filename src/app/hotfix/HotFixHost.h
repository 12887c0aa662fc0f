#pragma once

#include <memory>
#include <string>

#include "app/hotfix/HotFixInvokers.h"
#include "app/hotfix/HotFixScriptObject.h"

namespace tyrsk {

/// The base of the components that own an object of the hot-fix module.
template <class Base>
class HotFixHost : public Base {
public:
    /// Creates the object on first use. Returns a shared pointer, because the module may destroy this component during
    /// a call.
    std::shared_ptr<const HotFixScriptObject> GetHotFixScriptObject() {
        if (!hotFixScriptObject) {
            hotFixScriptObject = None();  // used if the module's constructor calls back
            auto made = std::make_shared<const HotFixScriptObject>(AttachHotFixClassFullName, this->GetNode());
            if (!this->IsExpired()) hotFixScriptObject = std::move(made);
        }
        return hotFixScriptObject;
    }

    void InvokeMethodWithoutParam(const std::string& hotMethodName) {
        GetHotFixScriptObject()->InvokeMethodWithoutParam(hotMethodName);
    }
    void InvokeHotMethod(HotFixMethod* method) {
        if (method) method->_invokeBy(*GetHotFixScriptObject());
    }
    void InvokeHotMethod(const std::string& hotMethodName, Node* go) {
        GetHotFixScriptObject()->InvokeMethod(hotMethodName, go);
    }

    std::string AttachHotFixClassFullName;

protected:
    void OnCreate() override { GetHotFixScriptObject(); }
    void OnStart() override { GetHotFixScriptObject()->InvokeScriptOnStart(); }
    void OnDestroy() override {
        if (const auto last = std::exchange(hotFixScriptObject, None())) last->InvokeScriptOnDestroy();
    }

private:
    static std::shared_ptr<const HotFixScriptObject> None() { return std::make_shared<const HotFixScriptObject>(); }

    std::shared_ptr<const HotFixScriptObject> hotFixScriptObject;
};

/// For the COMPONENT of a host. Gives the two overloads of InvokeHotMethod different names in layouts.
#define HOT_FIX_HOST_MEMBERS(Base)                                                                  \
    FIELD(AttachHotFixClassFullName);                                                               \
    HANDLER(InvokeMethodWithoutParam);                                                              \
    HANDLER_AS(InvokeHotMethod, static_cast<void (HotFixHost<Base>::*)(const std::string&, Node*)>( \
                                    &HotFixHost<Base>::InvokeHotMethod));                           \
    HANDLER_AS(InvokeHotFixMethod,                                                                  \
               static_cast<void (HotFixHost<Base>::*)(HotFixMethod*)>(&HotFixHost<Base>::InvokeHotMethod))

}  // namespace tyrsk
