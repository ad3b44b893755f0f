namespace Korvanth.Vashmere.Tests.Match;

public sealed class DeathmatchTests
{
    [Fact]
    public void Two_players_choose_their_sides_and_meet()
    {
        using var match = new MatchBed(2);
        match.Join(0);
        Assert.Equal(10, match.State(0));
        match.Join(1);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Until(() => match.Player(0) != null && match.Player(1) != null);
        match.Until(() => match.State(0) == 11 && match.State(1) == 11);
        match.Until(() => match.State(0) == 30 && match.State(1) == 30);
    }
}
