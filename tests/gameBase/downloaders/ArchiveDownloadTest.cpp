#include "gameBase/downloaders/ArchiveDownload.h"

#include <gmock/gmock.h>

#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "support/core/TestPaths.h"
#include "support/engine/ScriptedHttpServer.h"

namespace tyrsk {
namespace {

using Server = support::ScriptedHttpServer;
using testing::ElementsAre;
using testing::IsEmpty;

class ArchiveDownloadTest : public testing::Test {
protected:
    ArchiveDownload Start() { return ArchiveDownload(server.Url(), folder.Path(), name); }

    static HttpResult Finish(ArchiveDownload& download) {
        HttpResult result;
        while ((result = download.Poll()) == HttpResult::InProgress) HttpClient::Instance().WaitForActivity(5);
        return result;
    }

    const std::string content = std::string(4 << 20, 'a');
    const std::string name = Crypto::Md5Hex(AsBytes(content));
    std::string sent = content;
    support::TempFolder folder;
    Server server{[this](const std::string&) { return Server::Reply(200, sent); }};
};

TEST_F(ArchiveDownloadTest, OnlyAWholeFileGetsItsName) {
    sent.back() = 'b';
    {
        ArchiveDownload damaged = Start();
        EXPECT_EQ(Finish(damaged), HttpResult::DataProcessingError);
        EXPECT_THAT(Files::List(folder.Path()), IsEmpty());
    }
    sent = content;
    ArchiveDownload whole = Start();
    EXPECT_EQ(Finish(whole), HttpResult::Success);
    EXPECT_THAT(Files::List(folder.Path()), ElementsAre(name));
}

TEST_F(ArchiveDownloadTest, AnotherClientContinuesWhenTheFirstOneEnds) {
    std::optional<ArchiveDownload> first(std::in_place, server.Url(), folder.Path(), name);
    ArchiveDownload second = Start();
    for (; first->Progress() < 1; first->Poll()) second.Poll();
    first.reset();  // while its file is being verified
    EXPECT_EQ(Finish(second), HttpResult::Success);
    EXPECT_THAT(Files::List(folder.Path()), ElementsAre(name));
}

}  // namespace
}  // namespace tyrsk
