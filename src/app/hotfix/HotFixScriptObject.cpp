#include "app/hotfix/HotFixScriptObject.h"

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Logger.h"
#include "app/hotfix/HotFixImpl.h"

namespace tyrsk {

HotFixScriptObject::HotFixScriptObject(std::string_view className, Node* attach) {
    Guarded(className, [&] {
        scriptAttachObject = ModuleObject(HotFixImpl::Instance()->CreateHotFixScriptObject(className, attach));
    });
}

void HotFixScriptObject::InvokeMethod(std::string_view hotMethodName, Node* go) const {
    if (!scriptAttachObject || hotMethodName.empty() || scriptAttachObject.Call(hotMethodName, go)) return;
    Logger::Error("InvokeMethod failed!, can't find method[{0}] in class[{1}]", hotMethodName,
                  scriptAttachObject.ClassName());
}

}  // namespace tyrsk
