namespace Korvanth.Vashmere.Match;

/// <summary>A reward that a player has received after a match. Everybody in the room sees it.</summary>
public sealed class RewardMessage : NetMessage
{
    /// <summary>0 for none.</summary>
    public int ItemId;
    public uint Coins;
    public uint Gold;
    public ItemGrantReason Reason;

    /// <summary>Never sent. The player's own client shows its reward before the message returns.</summary>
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
