#include "app/hotfix/HotFixInvokers.h"

#include "app/hotfix/HotFixImpl.h"
#include "app/hotfix/HotFixView.h"
#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(HotFixMethod, Component) {
    FIELD(methodName);
}

COMPONENT(HotFixMainMethodInvoker, Component) {
    FIELD(methodName);
    HANDLER(Invoke);
}

COMPONENT(HotFixViewMethodInvoker, Component) {
    FIELD(methodName);
    HANDLER(Invoke);
}

void HotFixMethod::_invokeBy(const HotFixScriptObject& hso) {
    hso.scriptAttachObject.Call(methodName, this);
}

void HotFixMainMethodInvoker::Invoke() {
    if (!hotFixMethod) {
        const HotFixImpl* bridge = HotFixImpl::Instance();
        if (!bridge->HasEntryType()) return;
        hotFixMethod = bridge->GetHotfixMainMethod(methodName, 1);
    }
    CallScript(ScriptRef(*hotFixMethod), GetNode());
}

void HotFixViewMethodInvoker::InvokeFrom(Node* node, const std::string& methodName) {
    if (auto* view = node->FindInParents<HotFixView>()) view->InvokeHotMethod(methodName, node);
}

}  // namespace tyrsk
