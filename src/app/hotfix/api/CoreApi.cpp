#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "app/hotfix/api/Api.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Tasks.h"
#include "engine/scene/Time.h"
#include "engine/script/Bind.h"
#include "engine/script/Interpreter.h"
#include "engine/script/ScriptJson.h"
#include "gameBase/CTools.h"

namespace tyrsk {
namespace {

ScriptValue Print(ScriptArgs args) {
    std::string line;
    for (const ScriptValue& arg : args) line += (line.empty() ? "" : "\t") + arg.ToString();
    Logger::Debug("{0}", line);
    return {};
}

Component* GetComponent(const Node& node, const std::string& typeName) {
    const ComponentType* type = ComponentType::Find(typeName);
    if (!type) throw ScriptError("there is no component " + typeName);
    for (Component* component : node.Components()) {
        if (type->IsInstance(*component)) return component;
    }
    return nullptr;
}

/// Searches the node and its descendants, as layout binding does: a `<List>`, for example, has its component on an
/// inner node.
Component* FindInChildren(const Node& node, const std::string& typeName) {
    if (Component* own = GetComponent(node, typeName)) return own;
    for (Node* child : node.Children()) {
        if (Component* found = FindInChildren(*child, typeName)) return found;
    }
    return nullptr;
}

Component* TryGetChildComponent(const Node& node, const std::string& name, const std::string& typeName) {
    if (EqualsIgnoreCase(node.Name(), name)) {
        if (Component* own = FindInChildren(node, typeName)) return own;
    }
    for (Node* child : node.Children()) {
        if (Component* found = TryGetChildComponent(*child, name, typeName)) return found;
    }
    return nullptr;
}

}  // namespace

void DefineClientApi(Interpreter& interpreter) {
    ScriptClass::DefineAll(interpreter);
    DefineTables(interpreter);
    DefineItemPicker(interpreter);
    interpreter.Define("print", MakeFunction(Print));
    interpreter.Define("IsAlive", Bind([](const ScriptValue& it) { return it.AsHost() && it.AsHost()->Identity(); }));
    interpreter.Define("JsonHelper", ScriptValue::Table({{std::string("Parse"), Bind(&ParseJsonForScript)}}));
}

SCRIPT_CLASS(Logger) {
    script.Static("Debug", [](std::string text) { Logger::Debug("{0}", text); });
    script.Static("Warn", [](std::string text) { Logger::Warn("{0}", text); });
    script.Static("Error", [](std::string text) { Logger::Error("{0}", text); });
}

SCRIPT_CLASS(Time) {
    script.StaticProperty("Delta", &Time::Delta);
    script.StaticProperty("Now", &Time::Now);
    script.StaticProperty("Real", &Time::Real);
}

SCRIPT_CLASS(Node) {
    SCRIPT_PROPERTIES(Name, Parent, ChildCount, IsActive);
    SCRIPT_METHODS(SetActive, Find, Child, Clone, Destroy);
    script.Method("GetComponent", &GetComponent);
    script.Method("FindInChildren", &FindInChildren);
}

SCRIPT_CLASS(Component) {
    script.Property("node", &Component::GetNode);
    script.Method("After", [](Component& owner, float seconds, ScriptRef action) {
        owner.After(seconds, [action] { action.Call(); });
    });
}

SCRIPT_CLASS(CTools) {
    script.Static("TryGetChild", [](Node& node, std::string name) { return CTools::TryGetChild(&node, name); });
    script.Static("TryGetChildComponent", &TryGetChildComponent);
    script.Static("GetLastTimeString", &CTools::GetLastTimeString);
    script.Static("Find", [](std::vector<ScriptValue> list, ScriptRef match) {
        return CTools::Find(list, [&](const ScriptValue& item) { return CallScript(match, item).IsTrue(); });
    });
}

}  // namespace tyrsk
