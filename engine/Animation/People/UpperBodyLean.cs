using static Korvanth.Engine.Animation.Handle;

namespace Korvanth.Engine.Animation;

/// <summary>
/// Leans the upper body when the person starts or stops moving. A spring follows the velocity, and the difference is the lean.
/// </summary>
internal struct UpperBodyLean
{
    private Vector2 _follow;
    private Vector2 _speed;

    /// <param name="velocity">Metres per second to the right and forwards.</param>
    public void Add(Span<float> p, Vector2 velocity, float seconds)
    {
        const float stiff = 70;
        const float damp = 9.5f;
        const float most = 3;
        seconds = MathF.Min(seconds, 0.05f);
        _speed += ((velocity - _follow) * stiff - _speed * damp) * seconds;
        _follow += _speed * seconds;
        var behind = velocity - _follow;
        var length = behind.Length();
        if (length > most)
            behind *= most / length;
        p[Chest + 1] += behind.Y * 3.0f;
        p[Chest + 2] -= behind.X * 2.4f;
        p[Head + 1] -= behind.Y;
        p[Hips] -= behind.X * 0.014f;
        p[Hips + 2] -= behind.Y * 0.016f;
        p[Hips + 4] += behind.Y * 1.4f;
        p[Bob + 1] -= MathF.Abs(behind.Y) * 0.003f;
    }
}
