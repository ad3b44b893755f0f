namespace Korvanth.Vashmere.Match;

/// <summary>What a player has been given after a match, as everybody in the room hears of it.</summary>
public sealed class RewardMessage : NetMessage
{
    /// <summary>0 for none.</summary>
    public int ItemId;
    public uint Coins;
    public uint Gold;
    public ItemGrantReason Reason;

    /// <summary>Never sent: only the own screen shows it, before all others.</summary>
    public bool IsShownLocally;

    public bool HasReward => ItemId != 0 || Coins > 0 || Gold > 0;

    public override void Deserialize(NetReader reader)
    {
        ItemId = reader.ReadInt32();
        Coins = reader.ReadPacked();
        Gold = reader.ReadPacked();
        Reason = (ItemGrantReason)reader.ReadInt32();
        IsShownLocally = reader.ReadBool();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(ItemId);
        writer.WritePacked(Coins);
        writer.WritePacked(Gold);
        writer.Write((int)Reason);
        writer.Write(IsShownLocally);
    }
}
