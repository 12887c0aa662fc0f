/// Components that let a layout's events call methods of the hot-fix module.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/script/ScriptValue.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class HotFixScriptObject;

/// Names a method of the host's script object. The method receives this component, so it can read the node's layout
/// data.
class HotFixMethod : public Component {
public:
    void _invokeBy(const HotFixScriptObject& hso);

    std::string methodName;
};

/// Calls a static method of the module's entry class, with this node as the argument.
class HotFixMainMethodInvoker : public Component {
public:
    void Invoke();

    std::string methodName;

private:
    void OnDestroy() override { hotFixMethod = ScriptRef(); }

    /// Set by the first call, even if the method does not exist.
    std::optional<ScriptRef> hotFixMethod;
};

/// Calls a method of the nearest HotFixView's object, with this node as the argument.
class HotFixViewMethodInvoker : public Component {
public:
    static void InvokeFrom(Node* node, const std::string& methodName);
    void Invoke() { InvokeFrom(GetNode(), methodName); }

    std::string methodName;
};

}  // namespace tyrsk
