namespace Korvanth.Vashmere.Weapons;

/// <summary>Somebody wants to take a weapon from the ground. Of two who want the same one, the room's order says who gets it.</summary>
public sealed class WeaponTakeRequest : NetMessage
{
    public int dropId;

    /// <summary>Of the player who wants it.</summary>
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
