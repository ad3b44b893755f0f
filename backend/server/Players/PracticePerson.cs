/*
 * Reads the bots from the people table and turns ratings into ranks by the bounds of the ranks
 * table.
 */
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Players;

/// <summary>A bot as the table of people describes it.</summary>
internal sealed record PracticePerson(string Id, string Name, string Clan, int Level, int Rating)
{
    private static readonly int[] _ranks = [.. Table.Read("ranks").Lines.Select(rank => rank.Int("below"))];

    public static int BestRank => _ranks.Length - 1;

    public int Rank => RankOf(Rating);

    /// <summary>
    /// Returns the first rank whose bound lies above the rating. With bounds 1000, 1200 and 1400, a
    /// rating of 1200 gives 2, and so does 1500, beyond all bounds.
    /// </summary>
    public static int RankOf(int rating) => Array.FindIndex(_ranks, bound => bound > rating) is var rank and >= 0 ? rank : BestRank;

    public static PracticePerson[] ReadAll() =>
        [
            .. Table
                .Read("people")
                .Lines.Select(line => new PracticePerson(
                    PracticePeople.IdOf(line["name"]),
                    line["name"],
                    line["clan"],
                    line.Int("level"),
                    line.Int("rating")
                )),
        ];
}
