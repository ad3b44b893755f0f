namespace Korvanth.Vashmere.Weapons;

/// <summary>A player's request to pick up a weapon. If two players want the same one, the room's order decides.</summary>
public sealed class WeaponTakeRequest : NetMessage
{
    public int dropId;

    /// <summary>The view of the player who wants it.</summary>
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
