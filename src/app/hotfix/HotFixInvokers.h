/// Targets for a layout's events that lead to a method of the hot-fix module.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/script/ScriptValue.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class HotFixScriptObject;

/// Names a method of a host's object, which gets this component and so can read what the layout has put on its node.
class HotFixMethod : public Component {
public:
    void _invokeBy(const HotFixScriptObject& hso);

    std::string methodName;
};

/// Calls a static method of the entry type with this node.
class HotFixMainMethodInvoker : public Component {
public:
    void Invoke();

    std::string methodName;

private:
    void OnDestroy() override { hotFixMethod = ScriptRef(); }

    /// Set by the first call, also when there is no such method.
    std::optional<ScriptRef> hotFixMethod;
};

/// Calls a method of the nearest HotFixView's object with this node.
class HotFixViewMethodInvoker : public Component {
public:
    static void InvokeFrom(Node* node, const std::string& methodName);
    void Invoke() { InvokeFrom(GetNode(), methodName); }

    std::string methodName;
};

}  // namespace tyrsk
