/*
 * Checks that zoom, scope and weapon model change together, for the player and for a spectator who
 * watches them. Buttons and keys go through the client's simulated input, then frames are run and
 * the cameras and the HUD are read back. The first test samples the field of view after a pause,
 * while the second looks at every frame, so even a mismatch of one frame fails it.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class ScopeTests
{
    [Fact]
    public void Scopes_and_red_dots_magnify_until_the_player_dies()
    {
        using var match = new MatchBed(2);
        match.Start();
        Assert.Equal(58, View());
        foreach (var weapon in (WeaponId[])[WeaponId.M40, WeaponId.AKR12])
        {
            Take(weapon);
            // Aiming toggles, so the second Aim has to lead back to the normal view of 58.
            Aim();
            match.Run(1);
            Assert.InRange(View(), 20, 21);
            Aim();
            match.Run(1);
            Assert.Equal(58, View(), 0.1f);
        }
        // The loop ended with the AKR12, so the M40 is taken again. The player dies while zoomed
        // in.
        Take(WeaponId.M40);
        Aim();
        match.Run(1);
        match.Kill(1, 0);
        match.Run(0.2);
        Assert.Equal(58, View());

        float View() => match[0].Do(() => PlayerMainCamera.Instance.Camera.FieldOfView);

        void Take(WeaponId weapon)
        {
            match[0].Do(() => match.Player(0)!.Weaponry.AddWeaponById(weapon));
            match.Run(1.5);
        }

        // The button stays down for 0.05 s, so that a frame can see it pressed.
        void Aim()
        {
            match[0].Input.PressMouse(1);
            match.Run(0.05);
            match[0].Input.ReleaseMouse(1);
        }
    }

    [Fact]
    public void No_weapon_is_ever_seen_through_a_scope()
    {
        using var match = new MatchBed(2) { GameType = GameType.FriendsOnly };
        match.Join(0);
        match.Join(1);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Spectator);
        match.Until(() => match.Player(0) != null && match.See(1, 0) != null);
        match[1].Do(() => SpectatorHud.Instance!.SelectPlayer(PhotonNetwork.playerList[0]));
        match[0]
            .Do(() =>
            {
                match.Player(0)!.Weaponry.AddWeaponById(WeaponId.G22);
                match.Player(0)!.Weaponry.AddWeaponById(WeaponId.M40);
            });
        match.Run(2);
        var input = match[0].Input;
        // A call starts from where the last one left the scope, so the order matters. Firing and
        // reloading make two changes because the scope goes and comes back.
        Watch("aim", () => input.PressMouse(1), changes: 1);
        Watch("fire", () => input.PressMouse(0), changes: 2);
        Watch("reload", () => input.Tap(Key.R), changes: 2);
        Watch("lower", () => input.PressMouse(1), changes: 1);
        Watch("aim again", () => input.PressMouse(1), changes: 1);
        Watch("take the pistol", () => input.Tap(Key.D2), changes: 1);

        // Both the player and the spectator see the scope come or go this often, each time with everything that belongs to it.
        void Watch(string action, Action act, int changes)
        {
            // Read before the action, so that a change in the very first frame is counted.
            var before = Enumerable.Range(0, 2).Select(IsScoped).ToArray();
            var seen = new int[2];
            act();
            // Runs 300 frames. The buttons are released after the first, so a press lasts one
            // frame.
            for (var frame = 0; frame < 60 * 5; frame++)
            {
                match.Bench.Step();
                input.ReleaseMouse(0);
                input.ReleaseMouse(1);
                for (var i = 0; i < 2; i++)
                {
                    var (isScoped, isZoomed, isWeaponShown) = (IsScoped(i), IsZoomed(i), IsWeaponShown(i));
                    // Having neither scope nor weapon in view is allowed, as happens in between.
                    Assert.True(isScoped == isZoomed && !(isScoped && isWeaponShown), $"{action}, client {i}, frame {frame}");
                    seen[i] += isScoped == before[i] ? 0 : 1;
                    before[i] = isScoped;
                }
            }
            Assert.Equal([changes, changes], seen);
        }

        bool IsScoped(int i) =>
            match[i].Do(() => PlayerControls.Instance!.Hud.AimView.Transform.Find("Scope")!.GetComponent<CanvasGroup>()!.Alpha > 0);
        bool IsZoomed(int i) => match[i].Do(() => PlayerMainCamera.Instance.Camera.FieldOfView < 57);
        bool IsWeaponShown(int i) => match[i].Do(() => PlayerFPSCamera.Instance.Camera.Near < 1);
    }
}
