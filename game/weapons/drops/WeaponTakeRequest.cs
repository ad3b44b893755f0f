namespace Korvanth.Vashmere.Weapons;

/// <summary>A request to pick up a weapon. If two players want the same one, the order of the messages decides.</summary>
public sealed class WeaponTakeRequest : NetMessage
{
    public int dropId;

    /// <summary>The network view of the player.</summary>
    public int takerViewId;

    public override void Deserialize(NetReader reader)
    {
        dropId = (int)reader.ReadPacked();
        takerViewId = (int)reader.ReadPacked();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.WritePacked(dropId);
        writer.WritePacked(takerViewId);
    }
}
