/*
 * Puts one dummy on each configured line, one after the other, to show its walking or standing
 * animation. After a first pause, a coroutine takes a dummy from a pool, turns it the way this
 * component faces and hands it to Place. There the optional movement decides between a walking
 * pattern and a fixed spot.
 */
using Korvanth.Vashmere.Match.Training;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows how the dummies of the aim range walk or stand. Each has a line of its own.</summary>
public sealed class DummyTestLauncher : Component
{
    private const float SecondsBeforeFirst = 2;
    private const float SecondsBetween = 1;

    [Field]
    private DummyController _dummy = null!;

    [Field]
    private BipedMap _body = null!;

    [Field]
    private DummyCharacters _characters = new();

    /// <summary>None for dummies that stand.</summary>
    [Field]
    private DummyMovement? _movement;

    [Field]
    private PathSection[] _lines = [];

    protected override void OnStarted()
    {
        SettingsManager.EnsureCreated();
        StartRoutine(Launch());
    }

    private IEnumerator Launch()
    {
        yield return new WaitSeconds(SecondsBeforeFirst);
        // One place per line: no dummy is given back, so the loop needs exactly this many free
        // keys.
        var pool = new DummyPool(_dummy, _characters, _body, _lines.Length);
        foreach (var line in _lines)
        {
            var dummy = pool.Take(pool.GetRandomFreeKey());
            dummy.SceneObject.SetActive(true);
            dummy.Transform.Rotation = Transform.Rotation;
            Place(dummy, line.startCorner.Position, line.endCorner.Position);
            yield return new WaitSeconds(SecondsBetween);
        }
    }

    private void Place(DummyController dummy, Vector3 left, Vector3 right)
    {
        var (movement, animation) = (
            dummy.GetRequireComponent<DummyMovementController>(),
            dummy.GetRequireComponent<DummyAnimationController>()
        );
        // A random point on the line: with corners at x = 0 and x = 8, a draw of 0.25 gives x = 2.
        var place = Vector3.Lerp(left, right, Rand.Range(0f, 1f));
        if (_movement != null)
        {
            movement.StartPatternMovement(_movement, place, left, right);
            animation.PlayMovement();
        }
        else
        {
            movement.SetStatic(place);
            animation.PlayIdle();
        }
    }
}
