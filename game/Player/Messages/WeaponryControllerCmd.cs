namespace Korvanth.Vashmere.Networking;

/// <summary>The weapon input of one step.</summary>
public sealed class WeaponControllerCmd
{
    public bool fire;
    public bool aim;
    public bool reload;
    public bool defuse;
    public bool inspect;
}

/// <summary>The local player's weapon input of one step.</summary>
public sealed class WeaponryControllerCmd : NetMessage
{
    public const int NoSwitch = -1;

    public WeaponControllerCmd? weaponCmd;

    /// <summary>The weapon to take out. If the player already holds it, they inspect it instead.</summary>
    public int switchWeaponId = NoSwitch;
    public bool drop;
    public bool pickUp;

    public override void Deserialize(NetReader reader)
    {
        weaponCmd = GeneratedNetworkCode.ReadWeaponControllerCmd(reader);
        switchWeaponId = (int)reader.ReadPacked();
        drop = reader.ReadBool();
        pickUp = reader.ReadBool();
    }

    public override void Serialize(NetWriter writer)
    {
        GeneratedNetworkCode.WriteWeaponControllerCmd(writer, weaponCmd!);
        writer.WritePacked(switchWeaponId);
        writer.Write(drop);
        writer.Write(pickUp);
    }
}
