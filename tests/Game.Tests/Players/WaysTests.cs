using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class WaysTests
{
    [Fact]
    public void Nothing_in_a_town_holds_a_runner_who_goes_straight_to_the_next_place()
    {
        using var yard = new Yard(60, "Saltgate");
        var guide = Scenes.FindFirst<WayPoints>()!.Guide;
        var held = new List<string>();
        foreach (var (from, to) in guide.Links)
        {
            var (start, goal) = (guide.Points[from], guide.Points[to]);
            var way = (goal - start) with { Y = 0 };
            yard.Place(start + new Vector3(0, 0.05f, 0), MathF.Atan2(way.X, way.Z) * Maths.RadToDeg);
            yard.Keys.MoveY = 1;
            var limit = yard.Time + way.Length() / 5 * 1.25f + 0.4f;
            var least = way.Length();
            while (yard.Time < limit && least > 0.5f)
            {
                yard.Frame();
                least = Math.Min(least, ((goal - yard.Position) with { Y = 0 }).Length());
            }
            if (least > 0.5f)
                held.Add($"{start} to {goal}: {least:0.0} m left at {yard.Position}, {yard.State}");
            yard.Keys.MoveY = 0;
        }
        Assert.True(held.Count == 0, $"{held.Count} of {guide.Links.Length}\n" + string.Join('\n', held.Take(40)));
    }
}
