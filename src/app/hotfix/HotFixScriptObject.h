#pragma once

#include "app/hotfix/ModuleObject.h"

namespace tyrsk {

/// The module's object that sits on a node. Without one, every operation does nothing.
class HotFixScriptObject {
public:
    HotFixScriptObject() = default;
    /// A failure is logged and leaves it empty.
    HotFixScriptObject(std::string_view className, Node* attach);

    void InvokeScriptOnStart() const { scriptAttachObject.Call("OnStart"); }
    void InvokeScriptOnEnable() const { scriptAttachObject.Call("OnEnable"); }
    void InvokeScriptOnDisable() const { scriptAttachObject.Call("OnDisable"); }
    void InvokeScriptOnDestroy() const { scriptAttachObject.Call("OnDestroy"); }
    void InvokeMethodWithoutParam(std::string_view hotMethodName) const { scriptAttachObject.Call(hotMethodName); }
    /// Unlike the others, it logs a missing method.
    void InvokeMethod(std::string_view hotMethodName, Node* go) const;

    ModuleObject scriptAttachObject;
};

}  // namespace tyrsk
