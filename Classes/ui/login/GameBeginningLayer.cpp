#include "Classes/ui/login/GameBeginningLayer.h"

#include "Classes/control/LoginControl.h"
#include "Classes/net/ChannelListeners.h"
#include "Classes/net/NetClient.h"
#include "Classes/net/Servers.h"
#include "Classes/net/URLResourceLoader.h"
#include "Classes/ui/login/RecentServers.h"
#include "Classes/ui/login/ServerList.h"
#include "Classes/ui/login/Stillness.h"
#include "Classes/ui/login/ValidateUpdateLayer.h"
#include "Classes/widgets/GameSceneControl.h"
#include "engine/platform/ChannelSdk.h"
#include "engine/platform/Java.h"

namespace {

constexpr const char* music = "login_background.mp3";
constexpr float musicVolume = 0.2f;
constexpr int rootServerId = 1000;  // this area's game stands at the top of its site
constexpr int longestText = 12;
constexpr int passwordTag = 5;
constexpr float longestAnswer = 60;  // in seconds; then the request has failed

Weak<GameBeginningLayer> instance;

std::string formEncoded(const std::string& text) {
    std::string encoded;
    for (const unsigned char c : text) {
        const bool plain = c < 0x80 && (std::isalnum(c) || std::strchr("-._*", c));
        encoded += plain ? std::string(1, char(c)) : format("%%%02X", unsigned(c));
    }
    return encoded;
}

}  // namespace

Ref<GameBeginningLayer> GameBeginningLayer::read() {
    const auto login = readLayoutAs<GameBeginningLayer>("GameBegin.ccbi", GameSceneControl::screenClasses());
    // What a layout doesn't have stands nowhere; without this button nobody can log in.
    if (login && login->_clickLogin->parent()) return login;
    log("GameBegin.ccbi is no login screen");
    return nullptr;
}

Ref<Scene> GameBeginningLayer::layer2Scene() {
    Ref<GameBeginningLayer> login = read();
    // Without this screen no better update can come.
    if (!login && URLResourceLoader::shareURLResourceLoader().forgetUpdates()) login = read();
    if (!login) return nullptr;
    const auto scene = Scene::create();
    scene->add(login);
    instance = login;
    // An update screen that is still at work may have told the list of servers already, to the screen before.
    if (const Ref<Layer> earlier = ValidateUpdateLayer::getInstance()) earlier->removeFromParent();
    scene->add(ValidateUpdateLayer::sharedValidateUpdateLayer());
    scene->add(Stillness::create());
    return scene;
}

GameBeginningLayer* GameBeginningLayer::getInstance() {
    return instance.get();
}

// The login screen's pictures are large, and nobody else shows them but a login screen that has taken its place.
GameBeginningLayer::~GameBeginningLayer() {
    if (instance && instance != this) return;
    for (const char* picture : {"login.png", "login_create.png", "login_background.jpg", "login_create_background.png",
                                "animation_avatar_1.png", "animation_avatar_105.png", "animation_avatar_208.png"})
        TextureCache::remove(picture);
}

bool GameBeginningLayer::init() {
    GameSceneControl::getInstance().preloadMusic(music);
    return Layer::init();
}

void GameBeginningLayer::bind(Binder& layout) {
    layout.member("_serverList", _serverList).member("_recentServerList", _recentServerList);
    layout.member("_serverName", _serverName).member("_serverID", _serverID).member("_versionLabel", _versionLabel);
    layout.member("_areaBTN", _areaBTN).member("_clickLogin", _clickLogin).member("_login", _login);
    layout.member("_noticeLayer", _noticeLayer).member("_noticeBodyAndroid", _noticeBodyAndroid);
    layout.member("_userName", _userName).member("_userPassword", _userPassword);
    layout.member("_registerName", _registerName).member("_registerPassword", _registerPassword);
    layout.member("_registerRepassword", _registerRepassword);
    layout.member("_loginLayer", _loginLayer).member("_regsiterLayer", _regsiterLayer);

    layout.handler("enterLogin:", &GameBeginningLayer::enterLogin);
    layout.handler("selectArea:", &GameBeginningLayer::selectArea);
    layout.handler("selectClose:", &GameBeginningLayer::selectClose);
    layout.control("secondAreaSelect:", &GameBeginningLayer::secondAreaSelect);
    layout.handler("clickLoginService:", &GameBeginningLayer::clickLoginService);
    layout.handler("clickRegisterBtn:", &GameBeginningLayer::clickRegisterBtn);
    layout.handler("clickRegisterBack:", &GameBeginningLayer::clickRegisterBack);
    layout.handler("clickRegisterOk:", &GameBeginningLayer::clickRegisterOk);
    layout.handler("noticeClose:", &GameBeginningLayer::noticeClose);
}

void GameBeginningLayer::onEnter() {
    Sound::setMusicVolume(musicVolume);
    GameSceneControl::getInstance().playMusic(music, true);
    Layer::onEnter();
    _serverName->setText("");
    _serverID->setText("");
    _serverIP = servers::game();
    setEditBoxLogin();
    // Not everybody comes in through the channel's login, but it confirms everybody's log-out.
    GameProxy::SetUserListener(std::make_shared<XMUserListenerImpl>());
}

void GameBeginningLayer::onExit() {
    if (_hasWebView) removeWebView();
    Layer::onExit();
}

// Seen where the background picture is missing.
void GameBeginningLayer::draw(Renderer& renderer, const Transform& toWorld) {
    const Size size = contentSize();
    renderer.fill({0, 0, size.width, size.height}, toWorld, {102, 102, 102, 166});
}

// ---- Edit boxes

Ref<EditBox> GameBeginningLayer::addBox(Layer* holder, const std::string& placeholder, bool password,
                                        const std::string& text) {
    const Size size = holder->contentSize();
    const auto box = EditBox::create(size, NineSlice::create("login_textbox.png"));
    box->setFont("LouLiTi.ttf", 25);
    box->setMaxLength(longestText);
    box->setPlaceholder(placeholder);
    box->setPlaceholderColor({128, 128, 128});
    box->setPassword(password);
    box->setText(text);
    box->setDelegate(this);
    box->setPosition(size.width / 2, size.height / 2);
    holder->add(box);
    return box;
}

void GameBeginningLayer::setEditBoxLogin() {
    if (_userNameBox) return;
    _userNameBox = addBox(_userName.get(), "请输入名字", false, Settings::text("username"));
    _passwordBox = addBox(_userPassword.get(), "请输入密码", true, Settings::text("password"));
    _passwordBox->setTag(passwordTag);
    _registerNameBox = addBox(_registerName.get(), "您的用户名", false);
    _registerPasswordBox = addBox(_registerPassword.get(), "您的密码", true);
    _registerRepasswordBox = addBox(_registerRepassword.get(), "确认您的密码", true);
}

// The stored password is a digest: nobody can go on typing there.
void GameBeginningLayer::editingBegan(EditBox* box) {
    box->setPlaceholder("");
    if (box->tag() == passwordTag) box->setText("");
}

// ---- Server areas

void GameBeginningLayer::choose(gameobject::Server* server, const std::string& area) {
    _selectServer = server;
    showAreaName(*_serverName, server->getName());
    _serverID->setText(area);
    _serverIP = server->getIP().empty() ? servers::game() : server->getIP();
}

void GameBeginningLayer::reloadServerList(Servers all, Servers recent) {
    if (all.empty() && recent.empty()) return;
    gameobject::Server* first = (recent.empty() ? all : recent).front().get();
    choose(first, format("%d区", first->getAID()));
    _serverList->setServers(std::move(all));
    _recentServerList->setServers(std::move(recent));
}

void GameBeginningLayer::selectAreaItem(gameobject::Server* server, int area) {
    choose(server, format("%d 区", area));
    selectClose();
}

void GameBeginningLayer::listsOpened(bool open) {
    runSequence(this, open ? "show_list" : "hide_list");
    _areaBTN->setEnabled(!open);
    _clickLogin->setEnabled(!open);
}

// Two quick fingers reach the button of the account form as well; the first one counts.
void GameBeginningLayer::selectArea() {
    if (!_loginLayer->isVisible() && !_regsiterLayer->isVisible()) listsOpened(true);
}

// The cross of the account form calls this, too.
void GameBeginningLayer::selectClose() {
    showForm(nullptr);
    listsOpened(false);
    pulse();
}

// The usual game server, whatever area was chosen.
void GameBeginningLayer::secondAreaSelect() {
    _serverIP = servers::game();
    listsOpened(false);
}

void GameBeginningLayer::pulse() {
    _clickLogin->stopActions();
    _clickLogin->run(repeatForever(sequence({scaleTo(0.9f, 1), scaleTo(1, 0.9f)})));
    _clickLogin->run(repeatForever(sequence({fadeTo(1, 100), fadeTo(1, 255)})));
}

// ---- Update check

void GameBeginningLayer::setVersion(int version) {
    _versionLabel->setText(format("version:0.8.%d", version));
}

void GameBeginningLayer::updateChecked() {
    _checked = true;
    if (std::exchange(_entersLater, false)) return enterServer();
    showLoginAgain();
}

// ---- Login

// The panel makes room for a form, and while the login is under way.
void GameBeginningLayer::showForm(const Sprite* form) {
    for (const auto& each : {_loginLayer, _regsiterLayer}) each->setVisible(each == form);
    showPanel();
}

void GameBeginningLayer::showPanel() {
    _login->setVisible(_checked && !_entering && !_loginLayer->isVisible() && !_regsiterLayer->isVisible());
}

void GameBeginningLayer::enterLogin() {
    _entering = true;
    showPanel();
    GameProxy::Login("login");
}

void GameBeginningLayer::showLoginAgain() {
    Stillness::end();
    _entering = false;
    showPanel();
    if (!_noticeLayer->isVisible()) runSequence(this, "begin");  // else it comes when the notice goes
}

void GameBeginningLayer::enterGame(const ChannelUser& user) {
    m_token = user.token.value_or(m_token);
    m_userId = user.userId.value_or(m_userId);
    m_channelId = user.channelId.value_or(m_channelId);
    m_productCode = user.productCode.value_or(m_productCode);
    enterServer();
}

void GameBeginningLayer::enterServer() {
    Stillness::end();
    // The update may bring new tables, and a login reads them.
    if (!_checked) {
        _entersLater = true;
        return;
    }
    const bool atRoot = _selectServer && _selectServer->getID() == rootServerId;
    const std::string url = "http://" + _serverIP + (atRoot ? "/server.php" : "/Game/server.php");
    log("serverHttp:%s", url.c_str());
    NetClient::shareNetClient().setRequest(url);
    if (_selectServer) recentservers::remember(_selectServer->getAID());
    _entering = true;
    showPanel();
    prepareData();
    if (_selectServer) {
        gameobject::Server& chosen = *player().getSelectServer();
        chosen.setAID(_selectServer->getAID());
        chosen.setID(_selectServer->getID());
        chosen.setIP(_selectServer->getIP());
        chosen.setName(_selectServer->getName());
    }
}

bool GameBeginningLayer::prepareData() {
    util::Tool::shareTool().setUID("");
    DataManager::shareDataManager().setChannelId(m_channelId);
    // No question: without an answer the player taps again, perhaps for another area.
    control::LoginControl::shareLoginControl().claim(
        "user.login",
        {{"token", m_token}, {"channelId", m_channelId}, {"userId", m_userId}, {"productCode", m_productCode}});
    return true;
}

// ---- Accounts

void GameBeginningLayer::clickLoginService() {
    if (getAccount().empty() || getPassword().empty()) return Alert::tell("用户名或密码为空！");
    enterServer();
}

void GameBeginningLayer::clickRegisterBtn() {
    _userNameBox->setText("");
    _passwordBox->setText("");
    showForm(_regsiterLayer.get());
}

void GameBeginningLayer::clickRegisterBack() {
    if (!_areaBTN->isEnabled()) return;  // the areas are open
    for (const auto& box : {_registerNameBox, _registerPasswordBox, _registerRepasswordBox}) box->setText("");
    showForm(_loginLayer.get());
}

// One at a time: a second request would hear that the name is taken.
void GameBeginningLayer::clickRegisterOk() {
    if (_registering) return;
    const auto request = make<HttpRequest>();
    request->method = HttpRequest::Method::post;
    request->url = "http://" + servers::account() + "/commonlogin/UserRegHandler.ashx";
    request->body = "UserName=" + formEncoded(_registerNameBox->text()) +
                    "&UserPassword=" + formEncoded(_registerPasswordBox->text()) +
                    "&UserRepassword=" + formEncoded(_registerRepasswordBox->text()) + "&_simple=1";
    request->tag = "Post_My_Data";
    request->done = {this, &GameBeginningLayer::onHttpRequestCompleted};
    Http::send(request.get());
    const auto waiting = Alert::create();
    waiting->showAlert(ALERT_TYPE::timed, "连接中, 请稍后...", {}, {}, {}, {}, longestAnswer);
    _registering = waiting;
}

void GameBeginningLayer::onHttpRequestCompleted(HttpRequest*, const HttpResponse& response) {
    if (const auto waiting = _registering.lock()) waiting->close();
    if (!response.ok) return Alert::tell("网络连接中断,请尝试重新连接!");
    const auto reply = json::parse(response.body);
    if (!reply) return;
    const std::string error = util::Tool::getCStringValue(json::member(*reply, "error"));
    if (!error.empty()) return Alert::tell(error);
    Alert::tell("恭喜您注册成功！", {this, &GameBeginningLayer::enterServer});
    showForm(_loginLayer.get());
    _userNameBox->setText(_registerNameBox->text());
    _passwordBox->setText(_registerPasswordBox->text());
}

// ---- Notice

// The phone asks for it, and has opened the web view itself.
void GameBeginningLayer::openNotice() {
    _hasWebView = true;
    Stillness::end();
    selectClose();
    runSequence(this, "notice");
}

void GameBeginningLayer::noticeClose() {
    _noticeLayer->setVisible(false);
    runSequence(this, "begin");
    pulse();
    removeWebView();
}

// The notice stands in the middle of the window; the phone counts in pixels.
void GameBeginningLayer::openWebView() {
    const Stage& stage = Stage::get();
    const Size frame = stage.frameSize(), notice = _noticeBodyAndroid ? _noticeBodyAndroid->contentSize() : Size{};
    const float scale = stage.pixelsPerPoint();
    _hasWebView = true;
    java::call("GameActivity", "openWebView", "(FFF)V",
               {(frame.width - notice.width * scale) / 2, (frame.height - notice.height * scale) / 2, scale});
}

void GameBeginningLayer::removeWebView() {
    _hasWebView = false;
    java::call("GameActivity", "removeWebView", "()V");
}
