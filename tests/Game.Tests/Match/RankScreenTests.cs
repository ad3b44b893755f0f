/*
 * Shows made-up match results with FinalHud.ShowRankUp and reads the labels, bars and views that
 * appear. A test joins one client, shows a result, lets the screen run for some seconds and then
 * inspects it inside Do. Ranks supplies the limits both to Result, which builds the outcome of a
 * ranked match, and to the screen, so the expected texts follow from the numbers here. A rank of
 * -1 stands for none.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Tests.Match;

/// <summary>What a player sees of their rank after a ranked match.</summary>
public sealed class RankScreenTests
{
    /// <summary>Ranks that are 200 points wide and begin at 400. The last one has no upper limit.</summary>
    internal sealed class Ranks : IRankProvider
    {
        /// <summary>
        /// Upper ends by rank, not included: rank 0 goes up to 599, rank 1 from 600 to 799, rank 2
        /// from 800 to 999. The second 1000 gives the open last rank an entry of its own.
        /// </summary>
        private static readonly int[] _ends = [600, 800, 1000, 1000];

        public int MmrLowerThreshold => 400;

        /// <summary>
        /// A rank above the last gets the last value. A negative one would throw, so -1 must not be
        /// passed here.
        /// </summary>
        public int GetRankMmr(int rank) => _ends[Math.Min(rank, _ends.Length - 1)];

        public bool IsTopRank(int rank) => rank >= _ends.Length - 1;

        public RankDefinition GetRankDefinition(int rank) => ProfileManager.Instance.GetRankDefinition(rank);

        /// <summary>
        /// The first end above the rating decides, so 600 is already rank 1, and 370 is still rank
        /// 0. From 1000 on no end is larger, FindIndex gives -1 and the last rank, 3, is taken.
        /// </summary>
        public int GetRankByMmr(int mmr) => Array.FindIndex(_ends, end => end > mmr) is >= 0 and var rank ? rank : _ends.Length - 1;
    }

    /// <summary>
    /// The caller has to pass rounds that add up to the change, as nothing here compares them. The
    /// arrays per round get one entry for each round, with 4 enemies instead of 5 in the third.
    /// RankOld and CalibrationMatchesPlayed keep their defaults unless the caller sets them.
    /// </summary>
    internal static RankAssigmentResult Result(int before, int change, params float[] rounds) =>
        new()
        {
            IsSuccessful = true,
            RankNew = new Ranks().GetRankByMmr(before + change),
            Mmr = before + change,
            DeltaMmr = change,
            CalibrationMatchCount = 10,
            MmrPerRound = rounds,
            PlayersPerRound = [.. rounds.Select(_ => 5)],
            EnemiesPerRound = [.. rounds.Select((_, i) => i == 2 ? 4 : 5)],
            PlayerTeamSumMmr = 3000,
            EnemyTeamSumMmr = 2600,
            PlayerTeamRanks = [1, 2, 1, 0, -1],
            EnemyTeamRanks = [1, 1, 2, 0],
        };

    /// <summary>
    /// A row expects the new rating and then the end of its rank: 550 + 100 is 650, in rank 1,
    /// which ends at 800. From 1000 on there is no limit to show, so 950 + 120 gives 1,070 alone.
    /// </summary>
    [Theory]
    [InlineData(500, 50, "550 | 600")]
    [InlineData(550, 100, "650 | 800")]
    [InlineData(790, -420, "370 | 600")]
    [InlineData(700, 0, "700 | 800")]
    [InlineData(950, 120, "1,070")]
    [InlineData(1050, -100, "950 | 1,000")]
    [InlineData(1200, 30, "1,230")]
    public void The_bar_stops_at_the_current_rating(int before, int change, string shown)
    {
        using var match = new MatchBed(1);
        match.Join(0);
        // The second round takes what the first leaves, so both add up to the change.
        var result = Result(before, change, change / 2f, change - change / 2f);
        match[0].Do(() => FinalHud.Instance!.ShowRankUp(result, new Ranks()));
        match.Run(14);
        match[0]
            .Do(() =>
            {
                var info = Scenes.FindFirst<FinalRankProgressBar>()!;
                Assert.Equal(shown, string.Join("", info.GetComponentsInChildren<Label>().Select(label => label.Text)));
                var sign = Scenes.FindFirst<FinalRankUpHud>()!.Transform.Find("Head/Rank/Name")!.GetComponent<Label>()!;
                Assert.Equal(ProfileManager.Instance.GetRankDefinition(result.RankNew).Name, sign.Text);
            });
    }

    [Fact]
    public void Placement_matches_show_how_many_are_left()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        match[0].Do(() => FinalHud.Instance!.ShowRankUp(Result(500, 40, 30, -10, 20), new Ranks()));
        match.Run(6);
        match[0]
            .Do(() =>
            {
                string Text(string path) => Scenes.FindFirst<FinalRankTotalMmrView>()!.Transform.Find(path)!.GetComponent<Label>()!.Text;
                // Gains and losses are summed apart: 30 + 20 is +50, the -10 stands alone, and
                // together they make the 40 earned.
                Assert.Equal(("+50", "-10", "+40"), (Text("Sums/PlusText"), Text("Sums/MinusText"), Text("Earned/Text")));
                Assert.Equal(3, Scenes.FindAll<FinalRankRoundItem>().Length);
                Assert.All(
                    Scenes.FindAll<FinalRankSliderView>(),
                    slider => Assert.Equal(1, slider.GetComponentInChildren<Image>()!.Fill, 0.01f)
                );
            });

        using var placement = new MatchBed(1);
        placement.Join(0);
        // 510 points would give rank 0, so the rank is overwritten with -1 for a player still in
        // placement. The text then ends with the 3 matches played and the 10 from
        // CalibrationMatchCount.
        var result = Result(500, 10, 10);
        (result.RankNew, result.CalibrationMatchesPlayed) = (-1, 3);
        placement[0].Do(() => FinalHud.Instance!.ShowRankUp(result, new Ranks()));
        placement.Run(1);
        placement[0]
            .Do(() =>
            {
                Assert.Null(Scenes.FindFirst<FinalRankInfo>());
                Assert.EndsWith(
                    "3 | 10",
                    Scenes.FindFirst<FinalRankUpHud>()!.Transform.Find("Calibration/Text")!.GetComponent<Label>()!.Text
                );
            });
    }

    [Fact]
    public void The_first_rank_is_shown_without_an_earlier_one()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        // 650 + 30 is 680, which lies in rank 1.
        var result = Result(650, 30, 30);
        result.RankOld = -1;
        match[0].Do(() => FinalHud.Instance!.ShowRankUp(result, new Ranks()));
        match.Run(1);
        match[0]
            .Do(() =>
            {
                Assert.Null(Scenes.FindFirst<FinalRankInfo>());
                string Text(string path) =>
                    Scenes.FindFirst<FinalRankUpHud>()!.Transform.Find("Head/Rank/" + path)!.GetComponent<Label>()!.Text;
                Assert.Equal((ProfileManager.Instance.GetRankDefinition(1).Name, "MMR: 680"), (Text("Name"), Text("Rating")));
            });
    }

    [Fact]
    public void After_a_clan_battle_the_ranks_of_the_clans_are_shown()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        var result = new ClanRankAssigmentResult
        {
            Mmr = 500,
            DeltaMmr = 10,
            MmrPerRound = [10],
            PlayersPerRound = [5],
            EnemiesPerRound = [5],
            PlayerClanMmr = 900,
            EnemyClanMmr = 450,
            PlayerClanRank = 2,
            EnemyClanRank = -1,
        };
        match[0]
            .Do(() =>
            {
                // The rank names are read from this manager further down, so it has to exist on
                // the client.
                ClanProfileManager.EnsureCreated();
                FinalHud.Instance!.ShowRankUp(result, new Ranks());
            });
        match.Run(6);
        match[0]
            .Do(() =>
            {
                Assert.Null(Scenes.FindFirst<FinalRankTeamsView>());
                var clans = Scenes.FindFirst<FinalClansRankView>()!.Transform;
                string Name(string path) => clans.Find(path)!.GetComponent<Label>()!.Text;
                float Height(string path) => ((CanvasRect)clans.Find(path)!).Rect.Height;
                Assert.Equal(
                    (ClanProfileManager.Instance.GetRankName(2), ClanProfileManager.Instance.GetRankName(-1)),
                    (Name("OwnName"), Name("EnemyName"))
                );
                // The bars are to scale: 450 is half of 900, so the enemy's bar is half as high.
                Assert.Equal(Height("OwnMmr") / 2, Height("EnemyMmr"), 0.1f);
            });
    }
}
