/*
 * Switches the developer's aids on and off and records aimed rays. The toggles answer events of
 * the tools window, and OnFire is called by the input handler of LevelTesting. The player is
 * requested through getPlayer at each use, so one instance serves many lives.
 */
using System.Globalization;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tools;

/// <summary>Measures what the local player does: the spray of a weapon, the player's values, and where they aim.</summary>
/// <param name="getPlayer">Null while the player is dead.</param>
public sealed class TestInstruments(Transform eye, Func<PlayerController?> getPlayer)
{
    private const float RayLength = 100;

    private readonly PlaybackCopies _copies = new();
    private CastDebugger? _rays;
    private bool _showsValues;

    public void ToggleRecoilWall()
    {
        if (RecoilConfigTool.Instance is var wall && wall != null)
            EngineObject.Destroy(wall.SceneObject);
        else if (getPlayer() is { } player)
            EngineObject.Clone(ResourceLoader.Load<RecoilConfigTool>("Tools/RecoilWall")).SetPlayer(player);
    }

    public void ToggleValues()
    {
        _showsValues = !_showsValues;
        // Cleared in both directions: switching off needs no more, and switching on starts without
        // duplicates. The watched functions yield null for the player's values between lives.
        ValuesChecker.Clear();
        if (!_showsValues)
            return;
        ValuesChecker.Watch("Health", () => getPlayer()?.Health);
        ValuesChecker.Watch("Speed", () => getPlayer()?.Movement.Velocity().Length().ToString("0.0", CultureInfo.InvariantCulture));
        ValuesChecker.Watch("Place", () => getPlayer()?.Transform.Position.ToString("0.0", CultureInfo.InvariantCulture));
        ValuesChecker.Watch("Ping", () => PhotonNetwork.GetPing());
    }

    public void ToggleRays()
    {
        if (_rays != null)
            EngineObject.Destroy(_rays.SceneObject);
        else
            _rays = CastDebugger.Create();
    }

    /// <inheritdoc cref="PlaybackCopies.Toggle"/>
    public void ToggleCopies(bool exact)
    {
        // Without a player nothing happens, as there is nobody to copy.
        if (getPlayer() is { } player)
            _copies.Toggle(player, exact);
    }

    public void OnFire()
    {
        if (_rays == null)
            return;
        // A hit ends the line at its point, a miss 100 metres ahead of the eye.
        var hasHit = Physics.RayCast(eye.Position, eye.Forward, out var hit, RayLength);
        _rays.Add(new(eye.Position, hasHit ? hit.Point : eye.Position + eye.Forward * RayLength, hasHit));
    }
}
