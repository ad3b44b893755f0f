/*
 * Stores the levels on offer and the chosen level in Photon property tables and reads them back
 * from the room. The writers only fill the given table; the caller has to send it to the room. The
 * readers throw if a property is missing, whereas OffersLevel returns false.
 */
namespace Korvanth.Vashmere.Match;

/// <summary>The room properties for the vote on the next level.</summary>
public static class NextLevelRoomProperties
{
    private const string NextLevels = "next_levels";
    private const string NextLevel = "next_level";

    extension(Room room)
    {
        // Looks up the keys 0 to Count - 1, so the levels keep their written order. A gap in the
        // keys would break this.
        public string[] ReadNextLevels() =>
            room.CustomProperties[NextLevels] is Hashtable levels
                ? [.. Enumerable.Range(0, levels.Count).Select(i => (string)levels[i]!)]
                : throw new InvalidOperationException("Can't retrive vote levels, is empty");

        /// <summary>Whether players can vote for a level.</summary>
        public bool OffersLevel(string name) =>
            room.CustomProperties[NextLevels] is Hashtable levels && levels.Any(level => level.Value as string == name);

        public string ReadNextLevel() =>
            room.CustomProperties[NextLevel] as string ?? throw new InvalidOperationException("Can't retrive next level, is empty");
    }

    extension(Hashtable table)
    {
        // Two names are stored under the integer keys 0 and 1, as ReadNextLevels expects.
        public void WriteNextLevels(string[] names)
        {
            var levels = new Hashtable();
            for (var i = 0; i < names.Length; i++)
                levels[i] = names[i];
            table[NextLevels] = levels;
        }

        public void WriteNextLevel(string name) => table[NextLevel] = name;
    }
}
