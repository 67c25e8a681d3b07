#pragma once

#include "Classes/net/URLResourceLoader.h"
#include "Classes/widgets/Common.h"
#include "engine/base/Http.h"

// Lies over the login screen until the game is up to date: fetches the list of servers, and every update package that
// is missing. There is one at a time; it goes by itself.
class ValidateUpdateLayer : public Layer {
public:
    static Ref<ValidateUpdateLayer> create() { return createWithInit<ValidateUpdateLayer>(); }
    // Made when there is none.
    static Ref<ValidateUpdateLayer> sharedValidateUpdateLayer();
    static Ref<ValidateUpdateLayer> getInstance();  // null while no login is being prepared

    bool init() override;
    void onEnter() override;
    void onExit() override;

    // Asks for the list of servers.
    int prepareData();
    // Fetches the next package from there on a thread of its own; -1 when it couldn't start. While another one is under
    // way that one counts.
    int start(const std::string& url);

private:
    enum class State { reading, checking, loading, stopped, finished };

    Ref<Label> addLabel(float y, float size);
    void onHttpRequestCompleted(HttpRequest* request, const HttpResponse& response);
    void offerRetry();
    void interval(float);
    void checkVersion();
    void showProgress();
    void showPercent(float percent);
    void takeOutcome();
    void tellProblem(UpdateProblem problem);
    void tryAgain();
    void saveVersions();
    void close();

    State _state = State::reading;
    Json::Value _serverListJson;
    Ref<ProgressBar> _progressBar;
    Ref<Label> _statusLabel, _percentLabel;
    int _version = 0, _savedVersion = 0;
    int _packageVersion = 0, _savedPackageVersion = 0;
    // After packages that didn't help.
    int _ticksToWait = 0;
    int _tries = 0;
};
