using Korvanth.Zenk.Api;

namespace Korvanth.Vashmere.Photon;

/// <summary>The default address of the room service: on this machine.</summary>
public static class PhotonConstants
{
    public const string AppId = "5f0c3a52-7d1e-4b86-9a4f-2c6be1d07e93";
    public const string EuropeIp = "127.0.0.1";
    public const int EuropePort = UsualPorts.Rooms;
}
