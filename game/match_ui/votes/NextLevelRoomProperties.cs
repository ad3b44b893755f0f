/*
 * Stores the levels of the vote and the chosen one as custom properties of a room. The Write
 * methods only fill a table that the caller then has to set on the room, and the Read methods
 * throw if the property is missing.
 */
namespace Korvanth.Vashmere.Match;

/// <summary>The levels of the vote, and its result.</summary>
public static class NextLevelRoomProperties
{
    private const string NextLevels = "next_levels";
    private const string NextLevel = "next_level";

    extension(Room room)
    {
        // Counts the keys up from 0, as WriteNextLevels numbers them: three levels lie under 0, 1
        // and 2. An empty table gives an empty array, not an exception.
        public string[] ReadNextLevels() =>
            room.CustomProperties[NextLevels] is Hashtable levels
                ? [.. Enumerable.Range(0, levels.Count).Select(i => (string)levels[i]!)]
                : throw new InvalidOperationException("Can't retrive vote levels, is empty");

        /// <summary>Players can only vote for these levels, and only if there are at least two.</summary>
        public bool OffersLevel(string name) =>
            room.CustomProperties[NextLevels] is Hashtable levels && levels.Any(level => level.Value as string == name);

        public string ReadNextLevel() =>
            room.CustomProperties[NextLevel] as string ?? throw new InvalidOperationException("Can't retrive next level, is empty");
    }

    extension(Hashtable table)
    {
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
