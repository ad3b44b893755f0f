/*
 * Polls the scene for a charm simulator, then copies the speeds of its body to two bars each
 * frame, while collisions set the third bar through a callback.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows bars for a charm's speed, rotation and impacts.</summary>
public sealed class TrinketTestView : View
{
    private const float FastestTurn = 20;
    private const float Fading = 5;

    [Field]
    private Image _angVelocityImg = null!;

    [Field]
    private Image _velocityImg = null!;

    [Field]
    private Image _collisionImpulseImg = null!;

    private CharmSimulator? _simulator;

    protected override void OnFrame()
    {
        if (_simulator == null)
        {
            _simulator = Scenes.FindFirst<CharmSimulator>();
            if (_simulator != null)
                _simulator.Sensor.OnCollision = speed => _collisionImpulseImg.Fill = speed * 5;
            return;
        }
        _angVelocityImg.Fill = _simulator.Body.AngularVelocity.Length() / FastestTurn;
        _velocityImg.Fill = _simulator.Body.Velocity.Length();
        // Takes away a share of the rest each frame, so that a brief impact stays visible for a
        // moment.
        _collisionImpulseImg.Fill = Maths.Lerp(_collisionImpulseImg.Fill, 0, Time.Delta * Fading);
    }
}
