#pragma once

#include "app/hotfix/ModuleObject.h"

namespace tyrsk {

/// An object of the hot-fix module that belongs to a node. Without an object, every operation does nothing.
class HotFixScriptObject {
public:
    HotFixScriptObject() = default;
    /// If the object cannot be created, logs that and stays empty.
    HotFixScriptObject(std::string_view className, Node* attach);

    void InvokeScriptOnStart() const { scriptAttachObject.Call("OnStart"); }
    void InvokeScriptOnEnable() const { scriptAttachObject.Call("OnEnable"); }
    void InvokeScriptOnDisable() const { scriptAttachObject.Call("OnDisable"); }
    void InvokeScriptOnDestroy() const { scriptAttachObject.Call("OnDestroy"); }
    void InvokeMethodWithoutParam(std::string_view hotMethodName) const { scriptAttachObject.Call(hotMethodName); }
    /// Logs a missing method, unlike the functions above.
    void InvokeMethod(std::string_view hotMethodName, Node* go) const;

    ModuleObject scriptAttachObject;
};

}  // namespace tyrsk
