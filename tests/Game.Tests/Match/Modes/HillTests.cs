/*
 * Checks the hill in three layers, without a match around it. HillContest is pure arithmetic over
 * player counts and time, ZoneController turns states into callbacks and a light that runs around
 * the edge, and ContestSoundPlayer turns progress into audio events. The last two need a Client to
 * run in, while the first is advanced by hand.
 */
using Korvanth.Vashmere.Match.KingOfTheHill;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Modes;

public sealed class HillTests
{
    private const float Frame = 1 / 60f;

    [Fact]
    public void A_hill_is_captured_without_enemies_and_kept_while_it_is_empty()
    {
        // The local function below writes to holder and state, so they carry over from one
        // assertion to the next, as does the progress of the hill. The order of the assertions is
        // part of the test.
        var (hill, holder, state) = (new HillContest(captureTime: 2), Team.None, ZoneState.Uncaptured);

        // With a capture time of 2 seconds, one player is just short of the goal after 1.9
        // seconds. The next 0.2 seconds bring them past it.
        Assert.Equal((Team.None, ZoneState.CapturingByCt), Stand(ct: 1, tr: 0, seconds: 1.9f));
        Assert.Equal((Team.Ct, ZoneState.CapturedByCt), Stand(ct: 1, tr: 0, seconds: 0.2f));
        Assert.Equal((Team.Ct, ZoneState.CapturedByCt), Stand(ct: 0, tr: 0, seconds: 10));

        // Three players capture the hill three times as fast. A single defender stops them.
        Assert.Equal((Team.Ct, ZoneState.CapturingByTr), Stand(ct: 0, tr: 3, seconds: 0.6f));
        // Three Raiders for 0.6 seconds do the work of 1.8 seconds, just under the 2 that it takes
        // to break the Guards' hold. Progress is noted here to show that the defender freezes it
        // instead of pushing it back.
        var before = hill.Progress;
        Assert.Equal((Team.Ct, ZoneState.CapturingByTr), Stand(ct: 1, tr: 3, seconds: 5));
        Assert.Equal(before, hill.Progress);
        // Now 0.8 seconds times three is 2.4, so the hill is lost to the Guards but belongs to
        // nobody yet. Taking it needs 2 more: after another 0.7 seconds the sum is 4.5, above 4.
        Assert.Equal((Team.None, ZoneState.CapturingByTr), Stand(ct: 0, tr: 3, seconds: 0.2f));
        Assert.Equal((Team.Tr, ZoneState.CapturedByTr), Stand(ct: 0, tr: 3, seconds: 0.7f));

        (Team, ZoneState) Stand(int ct, int tr, float seconds)
        {
            (hill.CtCount, hill.TrCount) = (ct, tr);
            for (var time = 0f; time < seconds; time += Frame)
            {
                // The previous holder and state go back in as arguments, since the answer can
                // depend on them: an empty hill stays with whoever had it.
                hill.Advance(Frame);
                (holder, state) = (hill.GetDominantTeam(holder), hill.GetState(state));
            }
            return (holder, state);
        }
    }

    [Fact]
    public void Only_real_changes_of_the_hill_are_reported()
    {
        using var client = new Client();
        var floor = new SceneObject("Floor", typeof(BoxCollider));
        floor.GetComponent<BoxCollider>()!.Size = new(100, 1, 100);
        var hill = new SceneObject("Hill");
        (hill.Transform.Position, hill.Transform.LocalScale) = (new(10, 2, 20), new(8, 3, 4));
        var light = new SceneObject("Light", typeof(ZoneTrailAnimation));
        light.SetActive(false);
        var zone = hill.AddComponent<ZoneController>();
        light.SetActive(true);
        zone.Setup([new(Color.White, Team.None), new(Color.Black, Team.Ct)], light.GetComponent<ZoneTrailAnimation>()!);
        // The scale is the full size of the zone. Around x = 10 a width of 8 reaches from 6 to 14,
        // and around z = 20 a depth of 4 reaches from 18 to 22.
        Assert.True(zone.Bounds.Contains(new(13.9f, 1, 21.9f)));
        Assert.False(zone.Bounds.Contains(new(14.1f, 1, 20)));

        // Both callbacks write to the same list, so it also shows their order.
        var told = new List<object>();
        zone.OnZoneStateChanged = state => told.Add(state);
        zone.OnZoneCaptured = team => told.Add(team);
        foreach (var state in (ZoneState[])[ZoneState.Uncaptured, ZoneState.CapturingByCt, ZoneState.CapturedByCt, ZoneState.CapturedByCt])
            zone.SetState(state);
        // The first state is the one that the zone already has, and the last one repeats its
        // predecessor. Neither is reported, and the team follows the state that names it.
        Assert.Equal([ZoneState.CapturingByCt, ZoneState.CapturedByCt, Team.Ct], told);

        zone.SetActive(true);
        var running = hill.GetComponentInChildren<ZoneTrailAnimation>()!.Transform;
        var seen = new List<Vector3>();
        for (var i = 0; i < 300; i++)
        {
            client.Step();
            seen.Add(running.Position);
        }
        // The floor is 1 thick around the origin, so its top is at 0.5. The light runs 0.1 above
        // that, not at the height of the hill's centre.
        Assert.All(seen, place => Assert.Equal(0.6f, place.Y, 0.001));
        foreach (var corner in (Vector3[])[new(14, 0.6f, 22), new(6, 0.6f, 22), new(6, 0.6f, 18), new(14, 0.6f, 18)])
            Assert.Contains(seen, place => Vector3.Distance(place, corner) < 0.2f);
    }

    [Fact]
    public void The_sounds_of_the_hill_depend_on_the_players_team()
    {
        using var client = new Client();
        Recipes.Open();
        Audio.LoadBank("Interface");
        Audio.LoadBank("Menu");
        Audio.FinishLoading();
        var events = Json.Read<KingOfTheHillSoundEvents>(
            """{"_contestEvent":"event:/Match/Contest","_neutralEvent":"event:/Match/Neutral","_capturedEvent":"event:/Match/Captured"}"""
        )!;
        var sounds = new ContestSoundPlayer(events);
        sounds.Refresh(-0.5f, ctCount: 0, trCount: 1);
        sounds.Refresh(-1, ctCount: 0, trCount: 1);
        sounds.Refresh(-1, ctCount: 1, trCount: 1);
        sounds.Refresh(-1, ctCount: 0, trCount: 0);

        // The prefix "event:/Match/" has 13 characters, so cutting it off leaves the bare name.
        // Parameter changes are filtered out, as only starts and stops matter here.
        string[] heard =
        [
            .. Audio
                .Trace.Where(moment => moment.Moment is AudioMoment.Start or AudioMoment.Stop)
                .Select(moment => $"{moment.Moment} {moment.Path[13..]}"),
        ];
        Assert.Equal(["Start Neutral", "Start Contest", "Start Captured", "Stop Contest", "Start Contest", "Stop Contest"], heard);
        // For players without a team, progress of the Raiders sounds like a gain.
        Assert.Contains(Audio.Trace, moment => moment is { Parameter: "contest_progress", Value: 0.5f });
    }
}
