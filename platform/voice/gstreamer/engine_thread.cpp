#include "platform/voice/gstreamer/engine_thread.h"

#include <QSemaphore>

EngineThread::EngineThread()
    : thread_(new QThread)
    , worker_(new QObject) {
    thread_->setObjectName(QStringLiteral("voice"));
    worker_->moveToThread(thread_);
    QObject::connect(thread_, &QThread::finished, worker_, &QObject::deleteLater);
    thread_->start();
}

EngineThread::~EngineThread() {
    auto done = std::make_shared<QSemaphore>();
    run([done] { done->release(); });
    // A thread that hangs in the sound system is left to the end of the process.
    if (!done->tryAcquire(1, 3000))
        return;
    thread_->quit();
    thread_->wait();
    delete thread_;
}

void EngineThread::run(std::function<void()> work) {
    QMetaObject::invokeMethod(worker_, std::move(work), Qt::QueuedConnection);
}

void runOnUiThread(std::function<void()> work) {
    if (auto* application = QCoreApplication::instance())
        QMetaObject::invokeMethod(application, std::move(work), Qt::QueuedConnection);
}
