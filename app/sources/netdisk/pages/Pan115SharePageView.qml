import Kivora.NetdiskPages

NetdiskSharePageView { drive: "pan115" }
