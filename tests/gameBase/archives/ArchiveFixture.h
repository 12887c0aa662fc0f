#pragma once

#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/Engine.h"
#include "gameBase/archives/ABConfigPath.h"
#include "gameBase/archives/ABManager.h"
#include "support/core/LogCapture.h"
#include "support/pack/TestContent.h"

namespace tyrsk {

/// A fixture with an archive manager, whose archives contain the test's own files.
class ArchiveFixture : public testing::Test {
protected:
    static constexpr float kFrame = 0.125f;

    /// Packs the content and creates the archive manager. Call it after the content has been written.
    void Start() {
        content.Install();
        ABConfigPath::InitGlobalInstance("windows", "windows", downloads.Path());
        ABManager::InitGlobalInstance(ABConfigPath::Instance(), false);
        Manager().TryUseBuiltInManifest();
    }

    static ABManager& Manager() { return ABManager::Instance(); }

    static void Run(float seconds) {
        for (; seconds > 0; seconds -= kFrame) Engine::Instance().Step(kFrame);
    }

    /// Runs frames until no load is pending.
    static void Settle() {
        for (int frame = 0; frame < 10 && !Manager().IsIdle(); ++frame) Run(kFrame);
        EXPECT_TRUE(Manager().IsIdle());
    }

    support::TestContent content;
    support::TempFolder downloads;
    LogCapture log;
};

}  // namespace tyrsk
