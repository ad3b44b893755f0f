/*
 * Applies the channel values of a pose to transforms found by name. Apply in the base class runs
 * Bind when the parts are not bound and then Write; Bind keeps the order of the graph's names, and
 * Write gives each part the block of channels at the same index. A part stores its resting pose
 * when it is created and applies movement, turn and scale relative to that, so writing the same
 * row twice gives the same result. A property without a written channel is left alone.
 */
namespace Korvanth.Engine.Animation;

/// <summary>Animates named parts of a screen, a camera or any other object. Code can change everything that no clip animates.</summary>
internal sealed class PartsPuppet(Animator animator) : Puppet(animator)
{
    private const int Channels = PartsMotion.Channels;
    /// <summary>
    /// Outlives a new Bind, so a part that is found again keeps its first resting pose instead of
    /// taking an animated one as rest.
    /// </summary>
    private readonly Dictionary<Transform, Part> _known = [];
    /// <summary>
    /// Null holds the place of a missing name, so that later indexes still match their channels.
    /// </summary>
    private Part?[] _parts = [];

    protected override void Bind(AnimatorGraph graph) =>
        _parts = [.. graph.Parts.Select(name => Find(Animator.Transform, name) is { } place ? PartAt(place) : null)];

    /// <summary>The resting pose is stored at the beginning, because the part may be moving later.</summary>
    private Part PartAt(Transform place)
    {
        if (!_known.TryGetValue(place, out var part))
            _known[place] = part = new Part(place);
        return part;
    }

    protected override void Write(GraphPlayer player, float seconds)
    {
        var pose = player.Show();
        for (int i = 0; i < _parts.Length; i++)
            if (_parts[i] is { IsGone: false } part)
                part.Write(pose.Row.AsSpan(i * Channels, Channels), pose.IsWritten.AsSpan(i * Channels, Channels));
    }

    private sealed class Part(Transform place)
    {
        private readonly Vector3 _position = place.LocalPosition;
        private readonly Quaternion _rotation = place.LocalRotation;
        private readonly Vector3 _scale = place.LocalScale;
        private readonly CanvasRect? _rect = place as CanvasRect;
        private CanvasGroup? _group;

        public bool IsGone => place.IsGone;

        public void Write(ReadOnlySpan<float> row, ReadOnlySpan<bool> isWritten)
        {
            // One written axis is enough to move the part; the other axes then count as offset 0.
            if (isWritten.Slice((int)Channel.Move, 3).Contains(true))
                Move(Vector(row, isWritten, Channel.Move));
            if (isWritten.Slice((int)Channel.Turn, 3).Contains(true))
            {
                var turn = Vector(row, isWritten, Channel.Turn);
                // The resting rotation is on the left, so the animated turn acts around the part's
                // own resting axes.
                place.LocalRotation = _rotation * Maths.Euler(turn.Y, turn.X, turn.Z);
            }
            if (isWritten[(int)Channel.Scale] || isWritten[(int)Channel.Stretch])
            {
                float scale = isWritten[(int)Channel.Scale] ? row[(int)Channel.Scale] : 1,
                    stretch = isWritten[(int)Channel.Stretch] ? row[(int)Channel.Stretch] : 1;
                // Stretch widens only X: scale 2 and stretch 1.5 on a resting scale of 1 give (3,
                // 2, 2).
                place.LocalScale = _scale * new Vector3(scale * stretch, scale, scale);
            }
            if (_rect is not null)
                WriteCanvas(_rect, row, isWritten);
            if (isWritten[(int)Channel.Active])
                place.SceneObject.SetActive(row[(int)Channel.Active] > 0.5f);
        }

        private void Move(Vector3 by)
        {
            // A canvas part takes the bare offset without Z, while others need the resting
            // position added.
            if (_rect is not null)
                _rect.Shift = new(by.X, by.Y);
            else
                place.LocalPosition = _position + by;
        }

        private void WriteCanvas(CanvasRect rect, ReadOnlySpan<float> row, ReadOnlySpan<bool> isWritten)
        {
            if (isWritten[(int)Channel.Size])
                rect.SetWidth(row[(int)Channel.Size]);
            if (isWritten[(int)Channel.Size + 1])
                rect.SetHeight(row[(int)Channel.Size + 1]);
            if (isWritten[(int)Channel.Alpha])
                // Fading also affects all children.
                (_group ??= place.SceneObject.GetOrAdd<CanvasGroup>()).Alpha = row[(int)Channel.Alpha];
            foreach (var graphic in rect.Graphics)
            {
                if (isWritten[(int)Channel.Glow])
                    graphic.Glow = row[(int)Channel.Glow];
                if (isWritten[(int)Channel.Fill] && graphic is Image image)
                    image.Fill = row[(int)Channel.Fill];
                if (isWritten[(int)Channel.Color])
                {
                    // The flag of the first color channel decides for all four.
                    var color = row.Slice((int)Channel.Color, 4);
                    graphic.Color = new(color[0], color[1], color[2], color[3]);
                }
            }
        }

        private static Vector3 Vector(ReadOnlySpan<float> row, ReadOnlySpan<bool> isWritten, Channel channel)
        {
            var i = (int)channel;
            return new(isWritten[i] ? row[i] : 0, isWritten[i + 1] ? row[i + 1] : 0, isWritten[i + 2] ? row[i + 2] : 0);
        }
    }
}
