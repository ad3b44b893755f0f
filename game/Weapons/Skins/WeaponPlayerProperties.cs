using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The properties of a player for their skins: kill counters and stickers. All clients know them.</summary>
public static class WeaponPlayerProperties
{
    public const string StatTrackValueKeyPrefix = "stattrack_value_";
    public const string StickersKeyPrefix = "stickers_";

    private static readonly Log _log = Log.GetLogger(nameof(WeaponPlayerProperties));

    extension(PhotonPlayer player)
    {
        public int GetStatTrackValue(InventoryId skinId) => player.GetProperty(StatTrackValueKeyPrefix + (int)skinId, 0);

        public void SetStatTrackValue(InventoryId skinId, int value) =>
            player.SetCustomProperties(new() { [StatTrackValueKeyPrefix + (int)skinId] = value });

        /// <summary>Returns the key for the player's current team.</summary>
        public string GetStickersKey(InventoryId skinId) => $"{StickersKeyPrefix}{player.GetTeam()}{(int)skinId}";

        /// <param name="stickers">The stickers by slot, starting with 1.</param>
        public void SetStickers(InventoryId skinId, Dictionary<byte, InventoryId> stickers)
        {
            var table = new Hashtable();
            foreach (var (position, sticker) in stickers)
                table[position] = (int)sticker;
            player.SetCustomProperties(new() { [player.GetStickersKey(skinId)] = table });
        }

        /// <summary>Returns null if the player has not sent any stickers.</summary>
        public Dictionary<byte, InventoryId>? GetStickers(InventoryId skinId)
        {
            if (!player.CustomProperties.TryGetNonNullValue(player.GetStickersKey(skinId), out var value) || value is not Hashtable table)
                return null;
            var stickers = new Dictionary<byte, InventoryId>();
            foreach (var key in table.Keys)
                if (key is byte position && table[key] is int sticker)
                    stickers[position] = (InventoryId)sticker;
                else
                    _log.Warning($"A sticker of {player} is neither placed nor known: {key} {table[key]}");
            return stickers;
        }
    }
}
