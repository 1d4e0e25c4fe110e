import Kivora.NetdiskPages

NetdiskSharePageView { drive: "tianyi" }
