namespace Korvanth.Workshop.Items.Figures;

/// <summary>Draws figures with ink outlines, soft bevels, metal, and the white border of stickers.</summary>
public sealed class FigurePainter
{
    /// <summary>The metal for layers with the letter m.</summary>
    public string Metal { get; init; } = "gold";

    /// <summary>The name of a metal for the whole figure, "holo" or "neon". Empty for plain colours.</summary>
    public string Finish { get; init; } = "";

    /// <summary>Width of the white border, in units of the figure's grid.</summary>
    public float Rim { get; init; } = 4.5f;

    /// <summary>The distance from the middle to the edge of the picture, in units of the figure's grid.</summary>
    public float Room { get; init; } = 56;

    /// <summary>Width of the ink lines.</summary>
    public float Ink { get; init; } = 1.7f;

    private const float Nowhere = 1e9f;

    public Bitmap Paint(Figure figure, Vector3[] colors, int size) => new Sheet(this, colors, size).Paint(figure);

    /// <summary>The pixels of one picture while it is drawn.</summary>
    private sealed class Sheet(FigurePainter painter, Vector3[] colors, int size)
    {
        private readonly Bitmap _picture = new(size, size);
        private readonly float _perUnit = size / (2 * painter.Room);

        /// <summary>The distance from each pixel to the edge of the current layer.</summary>
        private readonly float[] _distance = new float[size * size];

        /// <summary>The distance from each pixel to the edge of everything that has an outline.</summary>
        private readonly float[] _outline = new float[size * size];

        public Bitmap Paint(Figure figure)
        {
            Array.Fill(_outline, Nowhere);
            foreach (var layer in figure.Layers)
                Paint(layer);
            if (painter.Rim > 0)
                CutOut();
            return _picture;
        }

        private Vector2 PointOf(int x, int y) => new Vector2(x + 0.5f, y + 0.5f) / _perUnit - new Vector2(painter.Room);

        private int PixelOf(float unit) => Math.Clamp((int)((unit + painter.Room) * _perUnit), 0, size);

        private void Paint(FigureLayer layer)
        {
            var margin = (layer.HasInk ? painter.Rim + 8 : 0) + 3;
            int left = PixelOf(layer.Low.X - margin),
                right = Math.Min(PixelOf(layer.High.X + margin) + 1, size),
                top = PixelOf(layer.Low.Y - margin),
                low = Math.Min(PixelOf(layer.High.Y + margin) + 1, size);
            Measure(layer, margin, left, right, top, low);
            var color = ColorOf(layer);
            for (int y = top; y < low; y++)
            for (int x = left; x < right; x++)
            {
                var i = y * size + x;
                if (layer.HasInk)
                    DrawInk(i);
                var cover = Math.Clamp(0.5f - _distance[i] * _perUnit, 0, 1);
                if (cover <= 0)
                    continue;
                // The bevel depends on the direction of the edge towards the light, and on its distance.
                float across = _distance[y * size + Math.Min(x + 1, right - 1)] - _distance[y * size + Math.Max(x - 1, left)],
                    down = _distance[Math.Min(y + 1, low - 1) * size + x] - _distance[Math.Max(y - 1, top) * size + x],
                    lit = (across * -0.5f + down * -0.86f) / (MathF.Sqrt(across * across + down * down) + 1e-5f),
                    edge = Maths.Smooth(-5f, -0.3f, _distance[i]);
                var painted = Shade(layer, color, PointOf(x, y), lit * edge);
                _picture.Over(i, Vector3.Clamp(painted, Vector3.Zero, Vector3.One), cover);
            }
        }

        private void Measure(FigureLayer layer, float margin, int left, int right, int top, int low)
        {
            void Row(int y)
            {
                for (int x = left; x < right; x++)
                {
                    var p = PointOf(x, y);
                    var nearest = Nowhere;
                    foreach (var shape in layer.Shapes)
                    {
                        // Far from the shape, the distance to its bounding box is exact enough.
                        var beyond = Vector2.Max(Vector2.Max(shape.Low - p, p - shape.High), Vector2.Zero);
                        if (beyond.LengthSquared() < MathF.Min(nearest * MathF.Abs(nearest), margin * margin))
                            nearest = MathF.Min(nearest, shape.Distance(p));
                    }
                    _distance[y * size + x] = nearest;
                }
            }
            if ((right - left) * (low - top) > 3000)
                Workers.For(top, low, Row);
            else
                for (int y = top; y < low; y++)
                    Row(y);
        }

        private void DrawInk(int i)
        {
            // Rounded corners between the parts keep the border smooth.
            const float round = 7;
            float before = _outline[i],
                own = _distance[i],
                near = MathF.Max(round - MathF.Abs(before - own), 0) / round;
            _outline[i] = MathF.Min(before, own) - near * near * round * 0.25f;
            var cover = Math.Clamp(0.5f - (own - painter.Ink) * _perUnit, 0, 1);
            if (cover > 0)
                _picture.Over(i, Inks.Ink, cover);
        }

        /// <param name="bevel">Above 0 where an edge is lit, below 0 where it is in shadow.</param>
        private Vector3 Shade(FigureLayer layer, Vector3 color, Vector2 at, float bevel)
        {
            Vector3 shaded;
            if (layer.Color == 'm' || Inks.IsMetal(painter.Finish) && layer.Color is not ('k' or 'w'))
            {
                float sheen = 0.5f + 0.5f * MathF.Sin((at.X * 0.7f + at.Y) * 0.075f + 1.1f),
                    tone = layer.Color == 'm' ? layer.Shade * 0.14f : (color.X * 0.3f + color.Y * 0.55f + color.Z * 0.15f - 0.5f) * 0.55f;
                shaded = Inks.Metal(
                    Inks.IsMetal(painter.Finish) ? painter.Finish : painter.Metal,
                    0.40f + tone + sheen * 0.22f + bevel * 0.42f
                );
            }
            else
            {
                var depth = bevel * 0.34f * (layer.HasInk ? 1 : 0.45f);
                shaded = color * (1.04f - at.Y * 0.0022f);
                shaded = bevel > 0 ? Vector3.Lerp(shaded, Vector3.One, depth) : shaded * (1 + depth);
            }
            return painter.Finish == "holo" && layer.Color != 'k' ? Hologram(shaded, at) : shaded;
        }

        private static Vector3 Hologram(Vector3 color, Vector2 at)
        {
            var turn = at.X * 0.013f + at.Y * 0.009f + MathF.Sin(at.Y * 0.09f + at.X * 0.02f) * 0.10f;
            var rainbow = Vector3.Lerp(Inks.Rainbow(turn), Vector3.One, 0.35f);
            color = Vector3.Lerp(color, color * 0.45f + rainbow * 0.62f, 0.62f);
            var isGlint = MathF.Abs((at.X + at.Y * 0.6f) % 34 - 4) < 3;
            return isGlint ? Vector3.Lerp(color, Vector3.One, 0.35f) : color;
        }

        /// <summary>Adds the white border, or the light of a neon tube.</summary>
        private void CutOut()
        {
            for (int i = 0; i < _outline.Length; i++)
            {
                var from = _outline[i] - painter.Ink;
                ref var pixel = ref _picture.Pixels[i];
                if (painter.Finish == "neon")
                {
                    float line = Math.Clamp(0.5f - (from - 2.2f) * _perUnit, 0, 1),
                        glow = MathF.Exp(-MathF.Max(from - 2, 0) * 0.30f) * 0.8f * Maths.Smooth(9, 6, from);
                    pixel += new Vector4(Vector3.Lerp(colors[0], Vector3.One, 0.25f) * line, line) * (1 - pixel.W);
                    pixel += new Vector4(colors[0] * glow, glow * 0.6f) * (1 - pixel.W);
                    continue;
                }
                // The border is slightly darker at its outer edge.
                float cover = Math.Clamp(0.5f - (from - painter.Rim) * _perUnit, 0, 1),
                    fold = Maths.Smooth(painter.Rim - 1.6f, painter.Rim - 0.2f, from) * 0.10f;
                pixel += new Vector4(new Vector3(0.975f, 0.965f, 0.94f) * (1 - fold) * cover, cover) * (1 - pixel.W);
            }
        }

        private Vector3 ColorOf(FigureLayer layer)
        {
            var color =
                layer.Hex != "" ? Inks.Rgb(layer.Hex)
                : layer.Color == 'k' ? Inks.Ink
                : layer.Color is 'w' or 'm' ? new(0.97f, 0.95f, 0.91f)
                : colors.Length == 0 ? new(0.6f)
                : colors[Math.Min(layer.Color - 'a', colors.Length - 1)];
            for (int i = 0; i < MathF.Abs(layer.Shade); i++)
                color = layer.Shade < 0 ? color * 0.74f + Inks.Ink * 0.06f : Vector3.Lerp(color, Vector3.One, 0.38f);
            return color;
        }
    }
}
