using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>What a player carries, and the state of the weapon in hand.</summary>
public sealed class WeaponrySnapshot : GameMessageBase
{
    public int Count;

    /// <summary>The slot of the weapon that the player holds.</summary>
    public byte CurrentSlot;
    public List<WeaponEntry> Entries = [];

    /// <summary>The type of the weapon that the player holds. Players without one are not sent.</summary>
    public WeaponType WeaponType;
    public WeaponSnapshot? WeaponState;

    /// <summary>The type of the player's kit, if they have one.</summary>
    public WeaponType KitType;
    public WeaponId KitId;
    public WeaponSnapshot? KitState;

    public WeaponEntry? CurrentEntry
    {
        get
        {
            foreach (var entry in Entries)
                if (entry.Slot == CurrentSlot)
                    return entry;
            return null;
        }
    }

    /// <summary>Whether the weapons are valid: they exist, each slot has only one, and the current one is among them.</summary>
    public bool IsPossible()
    {
        var slots = 0;
        foreach (var entry in Entries)
        {
            if ((slots & 1 << entry.Slot) != 0 || WeaponStateFactory.GetType(entry.WeaponId) is WeaponType.None or WeaponType.DefuseKit)
                return false;
            slots |= 1 << entry.Slot;
        }
        return CurrentEntry is { } inHand
            && WeaponStateFactory.GetType(inHand.WeaponId) == WeaponType
            && (KitState == null || KitType == WeaponType.DefuseKit && WeaponStateFactory.GetType(KitId) == WeaponType.DefuseKit);
    }

    public override void Deserialize(NetReader reader)
    {
        Count = reader.ReadByte();
        CurrentSlot = reader.ReadByte();
        Entries.Clear();
        for (var i = 0; i < Count; i++)
        {
            var entry = new WeaponEntry();
            entry.Deserialize(reader);
            Entries.Add(entry);
        }
        WeaponType = (WeaponType)reader.ReadByte();
        WeaponState = ReadState(WeaponType);
        KitType = (WeaponType)reader.ReadByte();
        KitState = null;
        if (KitType == WeaponType.None)
            return;
        KitId = (WeaponId)reader.ReadByte();
        KitState = ReadState(KitType);

        WeaponSnapshot ReadState(WeaponType type)
        {
            var state = WeaponStateFactory.CreateState(type);
            state.Deserialize(reader);
            state.time = Time;
            return state;
        }
    }

    public override void Serialize(NetWriter writer)
    {
        Count = Entries.Count;
        writer.Write((byte)Count);
        writer.Write(CurrentSlot);
        foreach (var entry in Entries)
            entry.Serialize(writer);
        writer.Write((byte)WeaponType);
        WeaponState!.Serialize(writer);
        writer.Write((byte)KitType);
        if (KitState == null)
            return;
        writer.Write((byte)KitId);
        KitState.Serialize(writer);
    }
}

/// <summary>One weapon that a player carries.</summary>
public sealed class WeaponEntry : NetMessage
{
    /// <summary>Follows from the weapon, so it is not sent.</summary>
    public byte Slot;
    public WeaponId WeaponId;

    /// <summary>The number of the weapon's first owner.</summary>
    public int OwnerId;
    public InventoryId SkinId;

    public override void Deserialize(NetReader reader)
    {
        WeaponId = (WeaponId)reader.ReadByte();
        Slot = WeaponId.GetSlot();
        OwnerId = reader.ReadInt16();
        SkinId = reader.ReadBool() ? ItemCodeTable.FromCode(reader.ReadInt16()) : InventoryId.None;
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((byte)WeaponId);
        writer.Write((short)OwnerId);
        writer.Write(SkinId != InventoryId.None);
        if (SkinId != InventoryId.None)
            writer.Write(ItemCodeTable.ToCode(SkinId));
    }
}
