import Kivora.NetdiskPages

NetdiskSharePageView { drive: "pan123" }
