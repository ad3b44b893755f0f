namespace Korvanth.Zenk;

/// <summary>The device of a player. The backend can ban it.</summary>
public sealed class DeviceInfo
{
    public string DeviceId { get; set; } = "";
    public string DeviceModel { get; set; } = "";
}
