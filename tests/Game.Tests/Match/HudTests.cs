/*
 * Runs complete game clients in a MatchBed and checks what each one shows: team page, radar,
 * vitals, kill feed, shop, markers and bars. A test joins clients, chooses teams and waits with
 * Until, because a player object appears some time after the choice. Code inside Do runs for one
 * client, so the same static Instance gives another object for each client. Keys and positions
 * need frames to take effect, so Run, Step or Until stands between an action and its assertion.
 * The private helpers at the bottom of each group read the views by child name or by rectangle.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Tests.Modes;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Match;

/// <summary>What players see on their screens during a match, and what the keys do.</summary>
public sealed class HudTests
{
    /// <summary>The x position of a long lane in the small level. Guards look up the lane, Raiders down.</summary>
    private const float Lane = 2;

    /// <summary>
    /// Sets the position in the player's own client and runs no frame, so the others learn of it
    /// only after later steps.
    /// </summary>
    private static void Place(MatchBed match, int who, float x, float z) =>
        match[who].Do(() => GameController.Instance.PlayerController!.Transform.Position = new Vector3(x, 0.05f, z));

    /// <summary>
    /// The path consists of child names below PlayerControls. A wrong path throws instead of
    /// returning an empty text, so a renamed object breaks the test.
    /// </summary>
    private static string Text(MatchBed match, int client, string path) =>
        match[client].Do(() => PlayerControls.Instance!.Transform.Find(path)!.GetComponent<Label>()!.Text);

    /// <summary>Two Guards and a Raider.</summary>
    private static MatchBed ThreePlayers()
    {
        // MatchBed.Start is no use here: it alternates the teams and would make client 1 a Raider.
        // The caller has to dispose the returned bed.
        var match = new MatchBed(3);
        for (var i = 0; i < 3; i++)
            match.Join(i);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Ct);
        match.Choose(2, Team.Tr);
        // Each client is asked for its own state and its own player object, because the state
        // alone does not prove that the player has spawned.
        match.Until(() => Enumerable.Range(0, 3).All(i => match.State(i) == Playing && match.Player(i) != null));
        return match;
    }

    [Fact]
    public void Keys_do_nothing_behind_the_page_that_explains_them()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        match.Until(() => match[0].Do(() => TeamSelectHud.Instance is { IsOpened: true }));
        // MatchBed marks the tutorial as seen for each client, so the test has to open the page
        // itself.
        match[0].Do(() => EngineObject.Clone(ResourceLoader.Load<TutorialView>("Match/Tutorial")));
        match.Run(0.5);
        match[0].Input.Tap(Key.D2);
        match.Run(1);
        // The same key chooses the Raiders further down. That the team is still None after a whole
        // second shows that the page held the key back.
        Assert.Equal(Team.None, match[0].Do(() => PhotonNetwork.player.GetTeam()));

        match[0].Input.Tap(Key.Escape);
        match.Run(0.5);
        // Escape may close only the upper page: no dialog is open any more, but the team page
        // still is.
        match[0].Do(() => Assert.Equal((false, true), (Dialogs.AreOpen, TeamSelectHud.Instance!.IsOpened)));
        match[0].Input.Tap(Key.D2);
        match.Until(() => match[0].Do(() => PhotonNetwork.player.GetTeam()) == Team.Tr);
    }

    [Fact]
    public void Players_who_change_teams_wait_for_their_next_life_in_the_match()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        // The player already lives as a Guard, so the team page has to be opened again before the
        // key can choose a team.
        match[0].Do(() => TeamSelectHud.Instance!.OpenIfClosed());
        match.Run(0.2);
        match[0].Input.Tap(Key.D2);
        match.Until(() => match[0].Do(() => PhotonNetwork.player.GetTeam()) == Team.Tr);
        match.Run(0.3);
        // The change of team leaves the player dead instead of respawning them at once, and the
        // team page has closed by itself.
        match[0].Do(() => Assert.Equal((true, false), (PhotonNetwork.player.IsDead(), TeamSelectHud.Instance!.IsOpened)));
    }

    [Fact]
    public void The_radar_only_shows_what_the_own_team_sees()
    {
        using var match = ThreePlayers();
        // The second Guard and the Raider see each other. Houses are between them and the first Guard, who walks there, because the server
        // sends back whoever is too fast.
        for (var x = 0f; x <= 34; x += 0.2f)
        {
            // One step of 0.2 per frame is the pace that MatchBed.Bring uses too, 12 / 60. The
            // walk to x = 34 takes about 170 frames.
            Place(match, 0, x, 6);
            match.Bench.Step();
        }
        Place(match, 1, Lane, 12);
        Place(match, 2, Lane, 22);
        // The first Guard has no view of the Raider, so this one enemy can only come from what the
        // second Guard sees.
        match.Until(() => Enemies(match, 0) == 1, 10);
        Assert.Equal(1, Enemies(match, 1));
        var mate = match[1].Do(() => PhotonNetwork.player.actorID);
        // The list must hold exactly the second Guard. It would differ if the first Guard, hidden
        // by the houses, were in it as well. Actor numbers are compared because they mean the same
        // player on every client.
        match.Until(
            () => match[2].Do(() => RadarManager.Instance.GetSnapshot(4).VisibleEnemies.Select(one => one.actorID).SequenceEqual([mate])),
            10
        );
        // Single also shows that the own player is not among the teammates, since the team has two
        // Guards.
        match[0].Do(() => Assert.Equal(mate, Assert.Single(RadarManager.Instance.GetSnapshot(4).Teammates).actorID));

        // An opponent behind the houses stays on the radar for a while.
        Place(match, 2, 18, 34);
        // The mark has to be checked as soon as the enemy is no longer visible, because it must be
        // gone five seconds later.
        match.Until(() => Enemies(match, 0) == 0, 10);
        match[0].Do(() => Assert.Single(RadarManager.Instance.GetSnapshot(4).LastSeenMarks));
        match.Run(5);
        match[0].Do(() => Assert.Empty(RadarManager.Instance.GetSnapshot(4).LastSeenMarks));
    }

    private static int Enemies(MatchBed match, int i) => match[i].Do(() => RadarManager.Instance.GetSnapshot(4).VisibleEnemies.Count);

    [Fact]
    public void Hits_and_kills_are_shown_at_once()
    {
        using var match = ThreePlayers();
        Assert.Equal("100", Text(match, 2, "Own/Pieces/Vitals/Health/Number"));
        match.Hit(0, 2, damage: 30);
        match.Bench.Step();
        // The expected number is read from the victim's client and not worked out as 100 - 30, so
        // only the label is tested here and not the damage rules.
        Assert.Equal($"{match.Health(2)}", Text(match, 2, "Own/Pieces/Vitals/Health/Number"));

        match.Kill(0, 2);
        // Kill returns when all clients know of the death. A single further frame must be enough
        // for the feed.
        match.Bench.Step();
        var killer = match[0].Do(() => PhotonNetwork.playerName);
        foreach (var client in match.Bench.Clients)
            client.Do(() =>
            {
                // Single fails on a missing line and also on a kill that is listed twice.
                Assert.Equal(killer, Assert.Single(ShownKillers()));
            });
        match.Until(() => IsTimeToReturnShown(match, 2), 5);
        // The picture of the killer also stays behind the scoreboard.
        match[2].Input.Press(Key.Tab);
        match.Run(0.1);
        match[2]
            .Do(() =>
            {
                var picture = GameController.Instance.Display.ScreenshotView;
                Assert.True(picture.IsVisible);
                // A group higher up that is tinted or faded would change the picture too, so all
                // groups above it must be plain white.
                Assert.All(picture.GetComponentsInParents<CanvasGroup>(), group => Assert.Equal(Color.White, group.Color));
            });
        match[2].Input.Release(Key.Tab);
        // By now the line in the feed has faded and the victim is back, so both displays must be
        // gone.
        match.Run(6);
        match[0].Do(() => Assert.Empty(ShownKillers()));
        Assert.False(IsTimeToReturnShown(match, 2));
    }

    private static bool IsTimeToReturnShown(MatchBed match, int i) => match[i].Do(() => GameHud.Instance!.GetView<RespawnView>().IsVisible);

    /// <summary>
    /// Faded lines can still be among the children, so only those with an alpha above zero count.
    /// The query runs when it is enumerated, which has to happen inside the Do of the client in
    /// question.
    /// </summary>
    private static IEnumerable<string> ShownKillers() =>
        GameHud
            .Instance!.GetView<KillFeedView>()
            .GetComponentsInChildren<KillFeedItemView>()
            .Where(line => line.GetComponent<CanvasGroup>()!.Alpha > 0)
            .Select(line => line.Transform.Find("Killer")!.GetComponent<Label>()!.Text);

    [Fact]
    public void Weapons_can_be_bought_by_key_and_mouse_during_the_buy_time()
    {
        using var match = new MatchBed(2);
        match.Start();
        var (client, keys) = (match[0], match[0].Input);
        keys.Press(Key.B);
        match.Run(0.1);
        keys.Release(Key.B);
        match.Run(0.3);
        var shop = client.Do(() => WeaponBuyHud.Instance!);
        Assert.True(shop.IsOpened);

        // The category changes from pistols to heavy guns and then to submachine guns. The key buys the first gun there.
        keys.Tap(Key.E);
        match.Run(0.1);
        keys.Tap(Key.E);
        match.Run(0.1);
        // Hidden rows are left out, so that rows[0] is the one that key 1 buys and rows[1] the one
        // below it.
        var rows = client.Do(() => shop.GetComponentsInChildren<WeaponItemView>().Where(row => row.IsVisible).ToArray());
        var wanted = Name(client, rows[0]);
        keys.Tap(Key.D1);
        match.Run(0.2);
        Assert.Equal(wanted, MainWeapon(match));
        // The mouse buys a second gun while the first is still held, so this also checks that the
        // new one takes its place.
        keys.Click(rows[1]);
        match.Run(0.2);
        Assert.Equal(Name(client, rows[1]), MainWeapon(match));

        keys.Tap(Key.B);
        match.Run(0.2);
        Assert.False(shop.IsOpened);
        // These 25 seconds outlast the buy time. The same key opened the shop above, so it is the
        // time that keeps it closed now.
        match.Run(25);
        keys.Press(Key.B);
        match.Run(0.3);
        keys.Release(Key.B);
        Assert.False(shop.IsOpened);
    }

    [Fact]
    public void Players_can_only_buy_what_they_can_afford()
    {
        using var match = new MatchBed(2, "Defuse", "Saltgate");
        match.Join(0);
        match.Join(1);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        // Waits up to 90 seconds instead of the usual 60 for the first round to begin.
        match.Until(() => match.State(0) == RoundPlaying && match.Player(0) != null, 90);
        var (client, keys) = (match[0], match[0].Input);
        keys.Tap(Key.B);
        match.Run(0.3);
        var shop = client.Do(() => WeaponBuyHud.Instance!);
        Assert.True(shop.IsOpened);
        var money = client.Do(() => PhotonNetwork.player.GetMoney());
        Assert.Equal(800, money);

        // Pistols come first, the cheapest at the top. The player buys the second one. They can't afford a rifle.
        keys.Tap(Key.D2);
        match.Run(0.3);
        // The price is what the purchase took away. A pistol for 500, for example, leaves 300. The
        // lower limit of 100 proves that something was bought at all.
        var price = money - client.Do(() => PhotonNetwork.player.GetMoney());
        Assert.InRange(price, 100, 700);
        // Three steps lead from the pistols past the heavy guns and the submachine guns to the
        // rifles.
        for (var i = 0; i < 3; i++)
        {
            keys.Tap(Key.E);
            match.Run(0.1);
        }
        keys.Tap(Key.D1);
        match.Run(0.3);
        // The pistol does not count as a main weapon, so "nothing" means that the rifle was
        // refused. The unchanged money shows that it was not charged either.
        Assert.Equal("nothing", MainWeapon(match));
        Assert.Equal(money - price, client.Do(() => PhotonNetwork.player.GetMoney()));
    }

    private static string Name(Client client, WeaponItemView row) =>
        client.Do(() => row.Transform.Find("Name")!.GetComponent<Label>()!.Text);

    /// <summary>
    /// Reads slot 1 of the first client. An empty slot gives "nothing", so that a test can compare
    /// it like a name.
    /// </summary>
    private static string MainWeapon(MatchBed match) =>
        match[0].Do(() => GameController.Instance.PlayerController!.Weaponry.GetWeapon(1)?.Parameters.DisplayName ?? "nothing");

    [Fact]
    public void The_names_of_two_teammates_stay_readable_when_one_stands_behind_the_other()
    {
        using var match = new MatchBed(3);
        for (var i = 0; i < 3; i++)
        {
            match.Join(i);
            match.Choose(i, Team.Ct);
        }
        match.Until(() => Enumerable.Range(0, 3).All(i => match.Player(i) != null));
        // All three stand in one line at z = 8, 14 and 17, so without a correction the two names
        // would be drawn nearly on top of each other.
        Place(match, 0, Lane, 8);
        Place(match, 1, Lane, 14);
        Place(match, 2, Lane, 17);
        match.Until(() => Plates().Length == 2, 10);
        var plates = Plates();
        // The plates come in no certain order, so only distances are compared. They stay in one
        // column, but at least 26 apart in height, so that neither text covers the other, and at
        // most 60, so that both stay near their players.
        Assert.InRange(MathF.Abs(plates[0].X - plates[1].X), 0, 60);
        Assert.InRange(MathF.Abs(plates[0].Y - plates[1].Y), 26, 60);

        Vector2[] Plates() =>
            match[0]
                .Do(() =>
                    MarkerControls
                        .Instance!.ActiveViews.Values.OfType<PlayerMarkerView>()
                        .Select(view => view.CanvasRect.AnchoredPosition)
                        .ToArray()
                );
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1280, 1024)]
    public void The_signs_of_bomb_sites_are_never_behind_the_weapons_or_the_log(int width, int height)
    {
        using var match = new MatchBed(1, "Defuse", "Saltgate", _ => new AppOptions { Width = width, Height = height });
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        match[0]
            .Do(() =>
            {
                // More weapons fill more slots on the screen, which leaves the signs less free
                // room.
                foreach (var weapon in (WeaponId[])[WeaponId.AKR, WeaponId.GrenadeHE, WeaponId.GrenadeSmoke, WeaponId.GrenadeFlash])
                    match.Player(0)!.Weaponry.AddWeaponById(weapon);
            });
        var covered = new List<string>();
        for (var turns = 0; turns < 120; turns++)
        {
            // A new line every half second keeps the log filled during the whole turn.
            if (turns % 5 == 0)
                match[0].Do(() => GameHud.Instance!.GetView<GameLogsView>().AddChatMessage(null, "They come through the market", true));
            // Half of the time, the player looks up, so that the sites are lower on the screen.
            match[0].Input.Move(30, turns == 60 ? -300 : 0);
            match.Run(0.1);
            // Collects each overlap with its turn instead of stopping at the first, so a failure
            // lists all of them.
            covered.AddRange(match[0].Do(FindCoveredSigns).Select(part => $"{part} after {turns} turns"));
        }
        Assert.Equal([], covered);
    }

    [Fact]
    public void The_bars_of_protection_and_defusing_are_below_the_crosshair_in_every_window()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        foreach (var (width, height) in ((int, int)[])[(1280, 720), (1280, 1024), (1720, 720)])
        {
            // The same client is resized while it runs, so the layout has to follow the window
            // without a restart.
            match[0].Resize(width, height);
            match[0]
                .Do(() =>
                {
                    // The bars are hidden until they are needed, hence the search among inactive
                    // objects. Corner 1 is the upper left and y grows upwards: in a window 720
                    // high, the top edge must lie between 144 and 288, below the middle at 360.
                    foreach (
                        var bar in (Component[])
                            [Scenes.FindFirst<UntouchableView>(inactive: true)!, Scenes.FindFirst<ProgressView>(inactive: true)!]
                    )
                        Assert.InRange(bar.CanvasRect.WorldCorners[1].Y, height * 0.2f, height * 0.4f);
                });
        }
    }

    [Fact]
    public void Long_names_stay_beside_the_winners_and_below_a_vote()
    {
        using var match = new ModeBed(3, "Defuse", "Saltgate");
        match.Begin(3);
        // The widest case: each name has the full permitted length and consists of a wide letter.
        foreach (var client in match.Bench.Clients)
            client.Do(() =>
                PhotonNetwork.player.SetCustomProperties(new() { [PhotonPlayer.NameKey] = new string('W', TextLimits.PlayerName) })
            );
        match.Reach(RoundPlaying);
        // Client 0 has to die, because the list of players to watch belongs to the page for
        // spectators.
        match.Kill(1, 0);
        match.Until(() => match[0].Do(() => SpectatorHud.Instance!.IsOpened));
        match.Rush(1);
        match[0]
            .Do(() =>
            {
                var (hud, players) = (GameHud.Instance!, PhotonNetwork.playerList);
                var weapon = WeaponManager.Instance.GetAllWeaponParameters()[0];
                hud.GetView<KillFeedView>().AddKill(players[0], players[1], players[2], weapon, headshot: true, penetrated: true);
                // The real kill above may still have its line in the feed, so the widest one is
                // taken, which has three long names and both extra signs.
                var line = hud.GetView<KillFeedView>().GetComponentsInChildren<KillFeedItemView>().MaxBy(one => one.CanvasRect.Rect.Width)!;
                Assert.False(IsOver(line, hud.GetView<WinnersView>()));

                var vote = hud.GetView<VotingInGameView>();
                hud.GetView<StatisticsView>().SetTeamTitle(Team.Ct, "WWWWW WWWWW WWWWW WWWWW WWWWWW");
                var side = hud.Transform.Find("Statistics/Guards/Table/Side")!.CanvasRect;
                // Corner 0 is the lower left. However the long title is laid out, it must not
                // reach below its box.
                Assert.True(side.Transform.Find("Title")!.CanvasRect.WorldCorners[0].Y > side.WorldCorners[0].Y);

                // The list has room for five.
                Assert.All(Scenes.FindAll<PlayerNavigateView>(), player => Assert.False(IsOver(player.Transform.Parent!, vote)));
            });

        // A name is complete if the other two are short.
        for (var i = 0; i < 3; i++)
        {
            var name = i == 0 ? "DragonSlayer99" : "Mira";
            match[i].Do(() => PhotonNetwork.player.SetCustomProperties(new() { [PhotonPlayer.NameKey] = name }));
        }
        match.Rush(1);
        match[0]
            .Do(() =>
            {
                // The order of the player list is not relied on: the local player, who has the
                // longer name, is placed between the two short ones.
                var others = PhotonNetwork.playerList.Where(player => player != PhotonNetwork.player).ToArray();
                var weapon = WeaponManager.Instance.GetAllWeaponParameters()[0];
                GameHud.Instance!.GetView<KillFeedView>().AddKill(others[0], PhotonNetwork.player, others[1], weapon, false, false);
            });
        // The new line needs a frame for its layout before its width can be measured.
        match.Step();
        match[0]
            .Do(() =>
            {
                var name = GameHud
                    .Instance!.GetView<KillFeedView>()
                    .GetComponentsInChildren<Label>()
                    .First(label => label.Text == "DragonSlayer99");
                // The text of a label stays complete even if too little room is left to draw it,
                // so the width is compared. Half a unit is allowed for rounding.
                Assert.True(name.CanvasRect.Rect.Width >= name.PreferredSize.X - 0.5f);
            });
    }

    [Fact]
    public void The_sign_of_a_bomb_site_does_not_jump_to_and_fro_at_the_chat_lines()
    {
        using var match = new MatchBed(1, "Defuse", "Saltgate");
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        ObjectMarkerView? sign = null;
        // Turns a little with each check until a sign is in the column of the chat lines.
        match.Until(() =>
        {
            match[0].Input.Move(4, 0);
            sign = match[0]
                .Do(() => FindSigns().FirstOrDefault(sign => sign.CanvasRect.AnchoredPosition is { X: > 380 and < 450, Y: > 400 }));
            return sign != null;
        });
        // Just below the middle of three lines, which are added at the bottom.
        match.Until(() =>
        {
            // Looks up or down in small steps until the sign is within 5 of 603. At 590, for
            // example, the move is -1, and at 620 it is 1.
            match[0].Input.Move(0, sign!.LastHeight < 603 ? -1 : 1);
            return sign.LastHeight is > 598 and < 608;
        });
        var (last, jumps) = (sign!.LastHeight!.Value, 0);
        // The lines come at frames 0, 40, 80, 120 and 160. The remaining frames give them time to
        // disappear.
        for (var frame = 0; frame < 900; frame++)
        {
            // Five lines, which then disappear one after the other.
            if (frame % 40 == 0 && frame < 200)
                match[0]
                    .Do(() =>
                        GameHud.Instance!.GetView<GameLogsView>().AddChatMessage(null, "They come through the market, all of them", true)
                    );
            match.Bench.Step();
            // Only a leap of more than 100 between two frames counts. Gliding out of the way
            // slowly is allowed, because last follows in every frame.
            jumps += MathF.Abs(sign.LastHeight!.Value - last) > 100 ? 1 : 0;
            last = sign.LastHeight!.Value;
        }
        Assert.Equal(0, jumps);
    }

    private static ObjectMarkerView[] FindSigns() => [.. MarkerControls.Instance!.ActiveViews.Values.OfType<ObjectMarkerView>()];

    private static string[] FindCoveredSigns()
    {
        // The log counts by its single labels and not by its whole area, so empty room in it
        // covers nothing.
        Component[] parts =
        [
            .. Scenes.FindAll<WeaponSlotView>(),
            .. GameHud.Instance!.GetView<GameLogsView>().GetComponentsInChildren<Label>(),
            .. Scenes.FindAll<PlayerStatsView>(),
            .. Scenes.FindAll<RadarView>(),
        ];
        var signs = FindSigns();
        // Without any sign the search would find no overlap and the test would pass for nothing.
        Assert.NotEmpty(signs);
        return [.. signs.SelectMany(sign => parts.Where(part => IsOver(part, sign.Transform.Find("Icon")!)).Select(part => part.Name))];
    }

    /// <summary>
    /// Compares upright rectangles by their lower left and upper right corners. Edges that only
    /// touch do not count: with 0 to 10 and 10 to 20, the check 10 &lt; 10 fails.
    /// </summary>
    private static bool IsOver(Component one, Component other)
    {
        var (a, b) = (one.CanvasRect.WorldCorners, other.CanvasRect.WorldCorners);
        return a[0].X < b[2].X && b[0].X < a[2].X && a[0].Y < b[2].Y && b[0].Y < a[2].Y;
    }

    /// <summary>
    /// The offsets are measured from the camera. Only the first place is in view; the others lie
    /// beside the player or behind, the last one almost exactly behind.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10, true)]
    [InlineData(10, 0, 0, false)]
    [InlineData(-10, 0, 0, false)]
    [InlineData(-10, 7, 0, false)]
    [InlineData(5, 1, -8, false)]
    [InlineData(0.1f, 1, -10, false)]
    public void A_waypoint_is_always_on_the_screen_and_beside_the_radar(float right, float up, float ahead, bool isInView)
    {
        using var match = new MatchBed(1);
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        match[0]
            .Do(() =>
            {
                var eye = GameController.Instance.MainCamera.Transform;
                var visuals = new ObjectMarkerTrigger.MarkerVisuals { ArrowSprite = Assets.Load<Sprite>("Icons/Arrow") };
                // The mask of zero contains no layer, so no wall can hide the marker, and it is
                // shown to both teams under any condition.
                ObjectMarkerTrigger.Create(
                    eye.Position + eye.Right * right + eye.Up * up + eye.Forward * ahead,
                    visuals,
                    ObjectMarkerTrigger.MarkerVisibilityCondition.Always,
                    Team.None,
                    registerOnAwake: true,
                    isAlwaysOnScreen: true,
                    raycastMask: 0
                );
            });
        match.Run(1);
        match[0]
            .Do(() =>
            {
                var view = Assert.IsType<ObjectMarkerView>(Assert.Single(MarkerControls.Instance!.ActiveViews).Value);
                var area = MarkerControls.Instance.GetComponent<CanvasRect>()!.Rect;
                var at = view.GetComponent<CanvasRect>()!.AnchoredPosition;
                // The margin is a twentieth of the area with a little tolerance: in an area 1000
                // wide, x may be from 49 to 951.
                Assert.InRange(at.X, area.Width * 0.049f, area.Width * 0.951f);
                Assert.InRange(at.Y, area.Height * 0.049f, area.Height * 0.951f);
                var place = view.CanvasRect.WorldCorners;
                var radar = Scenes.FindFirst<RadarView>()!.CanvasRect.WorldCorners;
                // It is enough if the marker is wholly below the radar or wholly to the right of
                // it.
                Assert.True(place[1].Y < radar[0].Y || place[0].X > radar[2].X, $"The marker at {place[0]} covers the radar.");
                // The arrow only points to places that are out of view.
                Assert.Equal(!isInView, view.Transform.Find("Way")!.SceneObject.ActiveSelf);
                // A waypoint behind the player would seem to be ahead in the upper half.
                Assert.True(ahead >= 0 || at.Y < area.Height / 2);
                // A waypoint to the side must be near that edge: for right = 10 in the last 15
                // percent of the width, for -10 in the first. At 0.1 the place is nearly straight
                // behind, so no side is required.
                if (MathF.Abs(right) > 1)
                    Assert.InRange((at.X / area.Width - 0.5f) * MathF.Sign(right), 0.35f, 0.5f);
            });
    }
}
