/*
 * Tests whether somebody who joins late sees the same match as client 0. Join plays matches of
 * bots until enough newcomers have been compared. Within a match, one spare client enters after a
 * random wait, is compared by Sight.Compare and leaves again, so that one match can give several
 * samples.
 */
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Tests.Match;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Bots play, and a newcomer joins at random moments. They must see the same match as all others.</summary>
internal static class Newcomers
{
    private const double FrameTime = 1 / 30.0;

    /// <summary>The longest time between two newcomers in seconds.</summary>
    private const double LongestPause = 40;

    /// <returns>1 if somebody has seen something else.</returns>
    public static int Join(TextWriter output, string mode, string level, int players, int count, int seed)
    {
        var (dice, joined, wrong) = (new Random(seed), 0, 0);
        while (joined < count)
        {
            // The last client is the newcomer.
            using var bed = new MatchBed(players + 1, mode, level, i => new AppOptions { Seed = seed * 100 + i }) { IsPractice = true };
            bed.Bench.FrameTime = FrameTime;
            for (var i = 0; i <= players; i++)
                bed[i].ForgivesErrors = true;
            for (var i = 0; i < players; i++)
            {
                // The last client stays out and gets no mind, because it joins later as the
                // newcomer.
                bed.Join(i);
                bed[i].Do(() => new SceneObject("Mind", typeof(PracticeMind)).KeepAcrossScenes());
            }
            bed.Until(() => bed.State(0) is Playing or RoundPlaying, 300);
            while (joined < count && bed.State(0) < Winners)
            {
                bed.Run(dice.NextDouble() * LongestPause);
                // The match can end during the wait, and then nobody joins it any more.
                if (bed.State(0) >= Winners)
                    break;
                bed.Join(players);
                bed.Run(1);
                var differences = Sight.Compare(bed, 0, players);
                joined++;
                Tally.Journal($"newcomer {joined} in state {bed.State(0)}: {differences.Length} differences");
                foreach (var difference in differences)
                    output.WriteLine($"Newcomer {joined} in state {bed.State(0)}: {difference}");
                // Counts newcomers and not differences: three differences of one newcomer add 1.
                wrong += differences.Length > 0 ? 1 : 0;
                // The next newcomer uses the same client, so it has to leave first.
                bed.Leave(players);
            }
            // Gives the clients of the next match other seeds, for example 400 and up after 300
            // and up.
            seed++;
        }
        output.WriteLine($"{mode} in {level}: {wrong} of {joined} newcomers saw something else than the others.");
        return wrong == 0 ? 0 : 1;
    }
}
