namespace Korvanth.Vashmere.Match;

/// <summary>A player's reward after a match. It is sent to all players in the room.</summary>
public sealed class RewardMessage : NetMessage
{
    /// <summary>The item, or 0 if there is none.</summary>
    public int ItemId;
    public uint Coins;
    public uint Gold;
    public ItemGrantReason Reason;

    /// <summary>Whether only this client shows it, before all other rewards. So it is false in every message that is sent.</summary>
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
