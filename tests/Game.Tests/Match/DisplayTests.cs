/*
 * Works the keys and the mouse of simulated clients and checks which screens open, which of them
 * take the input and what they show. An input takes effect when the client is stepped, so a test
 * taps or presses, calls Run and then reads the screens through Do. Several tests leave a screen
 * open or a key held on purpose, because the next step depends on it. The test for markup uses a
 * ModeBed to reach the states of different modes, and the others use a MatchBed.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Game.UI.Statistics;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Tests.Modes;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.Match;

/// <summary>The display of a match from its loading to its end.</summary>
public sealed class DisplayTests
{
    [Fact]
    public void A_connection_lost_during_loading_is_reported()
    {
        using var match = new MatchBed(1);
        match.Enter(0);
        // Enter does not wait for the match as Join does, so the connection can be cut as soon as
        // the display exists.
        match.Until(() => match[0].Do(() => GameHud.Instance != null));
        match[0].Do(PhotonNetwork.Disconnect);
        match.Until(() => match.Exits(0).Count > 0);
        // Exactly one exit is allowed, so the loss must not be reported a second time.
        Assert.Equal("Connection lost", Assert.Single(match.Exits(0)));
    }

    [Fact]
    public void The_player_can_move_again_after_leaving_the_chat_with_one_key()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        // Both keys are tried in one match, so the second round also shows that the chat opens
        // again after the first.
        foreach (var key in (Key[])[Key.Escape, Key.Enter])
        {
            match[0].Input.Tap(Key.Y);
            match.Run(0.5);
            Assert.True(match[0].Do(() => GameChatHud.Instance!.IsOpened));
            match[0].Input.Tap(key);
            match.Run(0.5);
            match[0]
                .Do(() =>
                {
                    // Escape must be used up by the chat. If it also reached the game, the pause
                    // menu would open and block the controls.
                    Assert.False(GameChatHud.Instance!.IsOpened || PauseHud.Instance!.IsOpened || PlayerControls.Instance!.IsBlocked);
                });
        }
    }

    [Fact]
    public void The_chats_key_never_opens_a_chat_that_another_screen_covers()
    {
        using var match = new MatchBed(2);
        match.Join(0);
        match.Join(1);
        // No team is chosen yet, so the choice of a team covers the chat.
        Write("unseen");
        // Picks the team by key. No Choose follows for client 0, so the wait for its player below
        // also shows that the typed text did not disturb the screen.
        match[0].Input.Tap(Key.D1);
        match.Choose(1, Team.Tr);
        match.Until(() => match.State(0) == Rooms.Match.MatchStates.Playing && match.Player(0) != null);
        match[0].Input.Tap(Key.Escape);
        match.Run(0.5);
        Write("unseen");
        // The buy screen does not open there either.
        match[0].Input.Tap(Key.B);
        match.Run(0.3);
        Assert.False(match[0].Do(() => WeaponBuyHud.Instance!.IsOpened));
        // Closes the pause menu, which would otherwise still cover the chat in the next part.
        match[0].Input.Tap(Key.Escape);
        match.Run(0.5);

        // The results have a chat of their own. It continues with what the player was writing, and the survivors read it, too.
        match.Kill(1, 0);
        match[0].Input.Tap(Key.Y);
        match.Run(0.3);
        match[0].Input.Type("well ");
        match.End();
        match.Until(() => match.State(0) == Rooms.Match.MatchStates.LevelUp);
        Write("played");
        // One message in all: neither "unseen" was sent, and the unfinished "well " was kept and
        // joined with "played". Its writer was dead, but after the end that no longer hides it
        // from client 1.
        Assert.Equal(["well played"], match[1].Do(() => ChatManager.Instance.AllMessages.Select(entry => entry.Text)));

        // Expects the chat of the match to stay closed after its key, then types and confirms
        // anyway. The text goes to whatever has the focus, such as the chat of the results.
        void Write(string text)
        {
            match[0].Input.Tap(Key.Y);
            match.Run(0.3);
            Assert.False(match[0].Do(() => GameChatHud.Instance!.IsOpened));
            match[0].Input.Type(text);
            match.Run(0.1);
            match[0].Input.Tap(Key.Enter);
            match.Run(0.3);
        }
    }

    [Fact]
    public void The_chats_key_closes_the_buy_screen_so_that_a_team_can_agree_on_what_to_buy()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        // The key opens and closes in turn. Three taps leave the screen open, which the next part
        // needs.
        foreach (var isOpened in (bool[])[true, false, true])
        {
            match[0].Input.Tap(Key.B);
            match.Run(0.3);
            Assert.Equal(isOpened, match[0].Do(() => WeaponBuyHud.Instance!.IsOpened));
        }
        match[0].Input.Tap(Key.Y);
        match.Run(0.3);
        Assert.Equal((false, true), match[0].Do(() => (WeaponBuyHud.Instance!.IsOpened, GameChatHud.Instance!.IsOpened)));
        match[0].Input.Type("2 rifles");
        match.Run(0.1);
        match[0].Input.Tap(Key.Enter);
        match.Run(0.3);
        // The text starts with a digit, so a number key must also arrive as text and not be taken
        // as a command.
        Assert.Equal(["2 rifles"], match[0].Do(() => ChatManager.Instance.AllMessages.Select(entry => entry.Text)));
    }

    [Fact]
    public void The_scoreboard_and_the_map_close_when_the_player_begins_to_write()
    {
        using var match = new MatchBed(1);
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        var before = Shown();
        foreach (var key in (Key[])[Key.Tab, Key.M])
        {
            // The key is held down and not tapped, because these views show as long as it is
            // pressed.
            match[0].Input.Press(key);
            match.Run(0.2);
            // Shown pairs the scoreboard with the small map, so a change of either one is noticed.
            // This proves that the view was open before the chat closes it.
            Assert.NotEqual(before, Shown());
            match[0].Input.Tap(Key.Y);
            match.Run(0.2);
            // The key is let go while the chat has the input, so the view must not depend on
            // seeing this release.
            match[0].Input.Release(key);
            match[0].Input.Tap(Key.Escape);
            match.Run(0.5);
            Assert.Equal(before, Shown());
        }

        (bool, bool) Shown() =>
            match[0]
                .Do(() =>
                    (
                        GameController.Instance.Display.StatisticsView.IsVisible,
                        GameController.Instance.Display.RadarView.Transform.Find("Mini")!.SceneObject.Active
                    )
                );
    }

    [Fact]
    public void After_a_match_the_keys_work_although_the_scoreboard_was_open_and_newcomers_choose_no_team()
    {
        using var match = new MatchBed(3);
        match.Join(0);
        match.Join(1);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Until(() => match.State(0) == Rooms.Match.MatchStates.Playing && match.Player(0) != null);
        // This key is never released, so nothing but the end of the match can close the scoreboard
        // and free the controls.
        match[0].Input.Press(Key.Tab);
        match.Run(0.2);
        match[0].Input.PressMouse(1);
        match.Run(0.2);
        Assert.True(match[0].Do(() => PlayerControls.Instance!.IsBlocked));

        match.End();
        match.Until(() => match.State(0) == Rooms.Match.MatchStates.Winners);
        match.Join(2);
        Assert.Equal(Rooms.Match.MatchStates.Winners, match.State(2));
        // Client 2 joined when the match was already decided, so there is no team to choose.
        Assert.False(match[2].Do(() => TeamSelectHud.Instance!.IsOpened));
        match.Until(() => match.State(0) == Rooms.Match.MatchStates.Statistics);
        Assert.False(match[0].Do(() => PlayerControls.Instance!.IsBlocked));
    }

    [Fact]
    public void Local_values_are_not_published_with_the_result()
    {
        using var match = new MatchBed(2);
        match.Start();
        match.Kill(0, 1);
        match.End();
        match.Until(() => match.State(1) == Rooms.Match.MatchStates.Statistics);
        // Client 1 reads the players from the room, so it sees what was published and not what
        // another client keeps for itself.
        match[1]
            .Do(() =>
                Assert.All(
                    PhotonNetwork.room!.GetFinalPlayers(),
                    player => Assert.False(player.CustomProperties.ContainsKey(MatchKeys.HitsLogs))
                )
            );
    }

    /// <summary>
    /// Each mode has its own states for play and for its end, so both are given with the mode.
    /// </summary>
    [Theory]
    [InlineData("Defuse", "Saltgate", MatchStates.RoundPlaying, MatchStates.RoundEnd)]
    [InlineData("DeathMatch", "MerryYard", MatchStates.Playing, MatchStates.Winners)]
    public void Markup_in_the_name_of_the_best_player_has_no_effect(string mode, string level, byte playing, byte end)
    {
        const string markup = "<size=300>";
        using var match = new ModeBed(2, mode, level);
        match.Begin(2);
        match.Reach(playing);
        match.Rush(6);
        // The plain word after the tag finds the labels that show the name, even where the tag has
        // been removed.
        match[0].Do(() => PhotonNetwork.player.SetCustomProperties(new() { [(byte)255] = markup + "HUGE" }));
        match.Kill(0, 1);
        // Sets the next state through a property of the room, so the end comes without playing up
        // to it.
        var route = new Hashtable();
        route.SetRouteToGameStateId(end);
        match[0].Do(() => PhotonNetwork.room!.SetCustomProperties(route));
        match.Reach(end);

        var labels = match[1].Do(() => Scenes.FindAll<Label>().Where(label => label.Text.Contains("HUGE")).ToArray());
        // Without this check the next one would pass if no label showed the name at all.
        Assert.NotEmpty(labels);
        // The tag may be missing, or be shown as plain text by a label that does not read markup.
        // Both together, the tag and a label that reads it, are the failure.
        Assert.DoesNotContain(labels, label => label.Markup && label.Text.Contains(markup));
        // The banner has room for its title and the player.
        Assert.InRange(match[1].Do(() => Scenes.FindFirst<WinTeamView>()!.CanvasRect.Rect.Height), 150, 250);
    }

    [Fact]
    public void A_dialog_during_the_match_takes_clicks_and_stops_the_player_meanwhile()
    {
        using var match = new MatchBed(2);
        match.Start();
        var (client, input) = (match[0], match[0].Input);
        // Asks for the position anew at each call, so the places before and after the key can be
        // compared.
        Vector3 Place() => client.Do(() => match.Player(0)!.Transform.Position);
        client.Do(() => Assert.True(Input.PointerCaptured));

        client.Do(() => Dialogs.Message("News", "Read this."));
        match.Run(0.5);
        client.Do(() => Assert.False(Input.PointerCaptured));
        var before = Place();
        input.Press(Key.W);
        match.Run(1);
        input.Release(Key.W);
        // A full second of walking would lead much further than 0.1, so the dialog must have held
        // the player.
        Assert.True(Vector3.Distance(before, Place()) < 0.1f);

        input.Click(client.Do(() => Scenes.FindFirst<Dialog>()!.GetComponentInChildren<Button>()!));
        match.Run(0.5);
        // Closing the dialog must also give the mouse back to the game, or the player could not
        // look around.
        client.Do(() => Assert.True(Input.PointerCaptured && !Dialogs.AreOpen));
    }

    [Fact]
    public void The_right_button_frees_the_mouse_on_the_scoreboard_and_a_click_on_a_player_brings_their_menu()
    {
        using var match = new MatchBed(2);
        match.Start();
        var (client, input) = (match[0], match[0].Input);
        // Held until the end of the test, since the scoreboard and its menu depend on it.
        input.Press(Key.Tab);
        match.Run(0.2);
        input.PressMouse(1);
        match.Run(0.1);
        input.ReleaseMouse(1);
        match.Run(0.1);
        // The right button was already released, so the mouse must stay free after a single click.
        Assert.True(client.Do(() => PlayerControls.Instance!.IsBlocked));
        // With two players there is exactly one row that is not the local player's. Single fails
        // if there are more or none.
        client.Do(() => input.Click(Scenes.FindAll<StatisticsPlayerView>().Single(row => !row.Player.IsLocal)));
        match.Run(0.2);
        client.Do(() =>
        {
            var entries = Scenes
                .FindFirst<PlayerActionPopupMenu>()!
                .GetComponentsInChildren<PopupItemView>()
                .Select(entry => entry.Text.Text);
            Assert.Contains("Mute", entries);
        });
        // Letting go must close the menu together with the scoreboard and unblock the controls,
        // although the menu was opened by a click of its own.
        input.Release(Key.Tab);
        match.Run(0.2);
        client.Do(() =>
        {
            Assert.Null(Scenes.FindFirst<PlayerActionPopupMenu>());
            Assert.False(PlayerControls.Instance!.IsBlocked);
        });
    }
}
