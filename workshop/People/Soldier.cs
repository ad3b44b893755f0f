using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>
/// A soldier from a recipe: soft clay for cloth and boots, bevelled solids for gear, every piece tied to a bone.
/// 1.84 m tall with helmet; head, hands and boots a little too large.
/// </summary>
public sealed class Soldier
{
    private readonly Solid _solid = new() { UvScale = 2.2f, EdgeTint = new(1.45f) };
    private readonly Outfit _outfit;
    private readonly float _cell;
    private readonly int _seed;

    private Soldier(Outfit outfit, float cell, int seed) => (_outfit, _cell, _seed) = (outfit, cell, seed);

    /// <param name="cell">size of the mesh's cells in metres: fineness</param>
    public static Solid Build(Outfit outfit, float cell = .0155f, int seed = 0)
    {
        var body = new Soldier(outfit, cell, seed);
        body.Clothes();
        foreach (bool left in new[] { true, false })
            body.Limbs(left);
        body.Vest();
        body.Gear();
        body.Belt();
        SoldierHead.Build(body._solid, outfit, cell);
        Occlusion.Shade(body._solid, .16f, 48, .92f, true);
        return body._solid;
    }

    private static readonly (Bone b, Vector3 a, Vector3 e, float r)[] _segments = Segments();

    private static (Bone, Vector3, Vector3, float)[] Segments()
    {
        var l = new List<(Bone, Vector3, Vector3, float)>
        {
            (Bone.Hips, new(-.07f, .97f, 0), new(.07f, .97f, 0), .12f),
            (Bone.Spine, new(0, 1.08f, 0), new(0, 1.18f, 0), .14f),
            (Bone.Chest, new(-.08f, 1.34f, 0), new(.08f, 1.34f, 0), .13f),
            (Bone.Neck, Joints.At(Bone.Neck), Joints.At(Bone.Head), .055f),
        };
        foreach (
            var (b, r) in new[]
            {
                (Bone.ArmL, .06f),
                (Bone.ForeL, .045f),
                (Bone.ArmR, .06f),
                (Bone.ForeR, .045f),
                (Bone.ThighL, .085f),
                (Bone.ShinL, .06f),
                (Bone.ThighR, .085f),
                (Bone.ShinR, .06f),
            }
        )
            l.Add((b, Joints.At(b), Joints.At(b + 1), r));
        return [.. l];
    }

    private static (byte, byte, float) Weigh(Vector3 p)
    {
        int i0 = 0,
            i1 = 0;
        float d0 = 9,
            d1 = 9;
        for (int i = 0; i < _segments.Length; i++)
        {
            var (b, a, e, r) = _segments[i];
            var ab = e - a;
            float t = Math.Clamp(Vector3.Dot(p - a, ab) / ab.LengthSquared(), 0, 1),
                d = MathF.Max((p - a - ab * t).Length() - r, -.03f) + .045f;
            if (d < d0)
            {
                (d1, i1, d0, i0) = (d0, i0, d, i);
            }
            else if (d < d1)
            {
                d1 = d;
                i1 = i;
            }
        }
        Bone x = _segments[i0].b,
            y = _segments[i1].b;
        if (x is Bone.ThighL or Bone.ThighR && y is Bone.ThighL or Bone.ThighR)
            y = Bone.Hips;
        float w0 = 1 / (d0 * d0 * d0),
            w1 = 1 / (d1 * d1 * d1);
        return ((byte)x, (byte)y, w1 / (w0 + w1));
    }

    private void On(Bone b) => _solid.Bone = (byte)b;

    private void Box(
        float x,
        float y,
        float z,
        float w,
        float h,
        float d,
        string hex,
        float yaw = 0,
        float g = .1f,
        float b = .008f,
        Mat m = Mat.Cloth
    )
    {
        _solid.Paint(m, hex, g);
        _solid.Push(Place.At(x, y, z, yaw));
        _solid.Box(0, 0, 0, w, h, d, b);
        _solid.Pop();
    }

    /// <summary>One soft skin from neck to ankles.</summary>
    private void Clothes()
    {
        var body = new Clay();
        body.Egg(new(0, .965f, -.008f), new(.180f, .125f, .140f), .05f);
        body.Limb(new(0, 1.055f, 0), new(0, 1.10f, 0), .176f, .160f, .03f, .82f, Vector3.UnitZ);
        body.Limb(new(0, 1.0f, 0), new(0, 1.2f, .004f), .148f, .150f, .05f, .80f, Vector3.UnitZ);
        body.Brick(new(0, 1.335f, -.004f), new(.172f, .145f, .112f), .085f, .05f);
        body.Limb(new(-.15f, 1.425f, -.008f), new(.15f, 1.425f, -.008f), .070f, .070f, .05f);
        body.Limb(new(0, 1.45f, 0), new(0, 1.57f, .008f), .060f, .055f, .03f);
        foreach (bool l in new[] { true, false })
        {
            Bone a = l ? Bone.ArmL : Bone.ArmR,
                t = l ? Bone.ThighL : Bone.ThighR;
            body.Limb(Joints.At(a), Joints.At(a + 1), .0735f, .0640f, .035f);
            body.Limb(Joints.At(a + 1), Joints.At(a + 2), .0650f, .0470f, .025f);
            body.Limb(Joints.At(t) + Joints.Side(new(.002f, .01f, -.006f), l), Joints.At(t + 1), .1090f, .0880f, .03f);
            body.Limb(Joints.At(t + 1), Joints.At(t + 2) + new Vector3(0, .09f, 0), .0860f, .0790f, .03f);
            body.Egg(Joints.At(t + 2) + new Vector3(0, .135f, .004f), new(.084f, .046f, .086f), .02f);
        }
        body.Bump = p =>
        {
            // creases: sharp valleys that gather at knees, ankles, elbows and waist
            float leg = Maths.Smooth(1.0f, .9f, p.Y) * (MathF.Abs(p.X) < .3f ? 1 : 0),
                arm = Maths.Smooth(.22f, .32f, MathF.Abs(p.X));
            float ax = MathF.Abs(p.X);
            float along = arm > 0 && p.Y > .98f ? ax * .66f - p.Y * .75f : p.Y;
            float across = ax * .75f + p.Y * .66f,
                w = Maths.Lerp(
                    along * 24 + MathF.Sin(p.Z * 13 + ax * 15 + _seed) * 1.7f,
                    along * 15 + p.Z * 26 + across * 13 + MathF.Sin(along * 9 + _seed) * 1.2f,
                    arm
                ),
                k = 1 - MathF.Abs(MathF.Sin(w));
            k *= .5f + .5f * MathF.Sin(p.Z * 17 - ax * 19 + along * 6 + _seed * 2);
            float near =
                leg
                    * (
                        .45f
                        + 1.0f * MathF.Exp(-MathF.Abs(p.Y - .56f) * 10)
                        + 1.5f * MathF.Exp(-MathF.Abs(p.Y - .23f) * 11)
                        + .6f * MathF.Exp(-MathF.Abs(p.Y - .86f) * 14)
                    )
                + arm * 1.15f
                + Maths.Smooth(1.16f, 1.08f, p.Y) * (1 - leg) * .7f * (1 - arm);
            return .0110f * k * k * near;
        };
        Vector3 jacket = Color.Parse(_outfit.Jacket).Linear,
            trousers = Color.Parse(_outfit.Trousers).Linear;
        _solid.Paint(Mat.Cloth, _outfit.Jacket);
        body.Into(
            _solid,
            _cell,
            Weigh,
            (p, n) =>
            {
                float blotch = Noise.Fbm(p.X * .9f + p.Z * .6f + 3, p.Y * .55f + p.Z * .2f + 3, 9, 3, 5 + _seed);
                var c = p.Y < 1.10f && MathF.Abs(p.X) < .3f ? trousers : jacket;
                return c
                    * (
                        blotch > .56f ? .70f
                        : blotch < .40f ? 1.16f
                        : 1
                    );
            }
        );
    }

    private void Limbs(bool l)
    {
        Bone t = l ? Bone.ThighL : Bone.ThighR,
            a = l ? Bone.ArmL : Bone.ArmR;
        var f = Joints.At(t + 2);
        On(t + 2);
        _solid.Paint(Mat.Plain, _outfit.Boot, .18f);
        var boot = new Clay();
        boot.Limb(f + new Vector3(0, .09f, .004f), f + new Vector3(0, -.02f, 0), .0600f, .0560f, .03f);
        boot.Limb(
            f + new Vector3(0, -.045f, -.030f),
            f + Joints.Side(new(.010f, -.052f, .150f), l),
            .0540f,
            .0500f,
            .03f,
            .92f,
            Vector3.UnitY
        );
        boot.Brick(f + new Vector3(0, -.125f, .06f), new(.2f, .04f, .3f), .002f, .004f, 1);
        boot.Into(_solid, _cell * .9f);
        _solid.Paint(Mat.Plain, "#17191B", .1f);
        var sole = new Clay();
        sole.Limb(f + new Vector3(0, -.088f, -.034f), f + Joints.Side(new(.010f, -.088f, .152f), l), .0570f, .0560f, .005f);
        sole.Brick(f + new Vector3(0, -.128f, .06f), new(.2f, .024f, .3f), .002f, .002f, 1);
        sole.Brick(f + new Vector3(0, -.020f, .06f), new(.2f, .052f, .3f), .002f, .002f, 1);
        sole.Into(_solid, _cell * .8f);
        _solid.Paint(Mat.Plain, _outfit.Pouch, .1f);
        _solid.Push(Matrix4x4.CreateTranslation(f));
        _solid.Box(0, .045f, .0f, .128f, .020f, .134f, .006f);
        _solid.Pop();
        On(t);
        _solid.Paint(Mat.Cloth, _outfit.Trousers, .03f);
        _solid.Tint *= .86f;
        _solid.Push(Place.At((l ? -1 : 1) * .205f, .70f, .0f, l ? 6 : -6));
        if (l)
        {
            _solid.Box(0, 0, 0, .040f, .150f, .115f, .012f);
            _solid.Box(-.004f, .068f, 0, .042f, .036f, .122f, .008f);
        }
        _solid.Pop();
        On(a + 2);
        _solid.Push(Joints.Wrist(l));
        Gloves.Glove(_solid, l, _cell * .72f, _outfit.Glove, _outfit.Team);
        _solid.Pop();
        On(t + 1);
        var k = Joints.At(t + 1) + new Vector3(0, .0f, .066f);
        _solid.Paint(Mat.Plain, _outfit.Vest, .22f);
        var pad = new Clay();
        pad.Brick(k + new Vector3(0, -.005f, -.006f), new(.056f, .074f, .026f), .024f, .01f);
        pad.Brick(k + new Vector3(0, .0f, .014f), new(.034f, .046f, .020f), .014f, .008f);
        pad.Into(_solid, _cell);
        _solid.Paint(Mat.Plain, "#1E2226", .1f);
        _solid.Push(Matrix4x4.CreateTranslation(Joints.At(t + 1) + new Vector3(0, -.045f, 0)));
        _solid.Lathe(14, false, new(.0800f, -.011f), new(.0815f, .011f));
        _solid.Pop();
        On(a + 1);
        var e = Joints.At(a + 1);
        _solid.Paint(Mat.Plain, _outfit.Vest, .22f);
        var el = new Clay();
        el.Egg(e + Joints.Side(Joints.Down * .01f, l) + new Vector3(0, 0, -.036f), new(.046f, .056f, .034f), .01f);
        el.Into(_solid, _cell);
        // shoulder: patch in the team's colour
        On(a);
        _solid.Paint(Mat.Cloth, _outfit.Team, .05f);
        var q = Joints.At(a) + Joints.Side(Joints.Down * .085f, l);
        var up = Joints.Side(new Vector3(.75f, .66f, 0), l);
        var sh = new Clay();
        sh.Add(
            q - new Vector3(.1f),
            q + new Vector3(.1f),
            0,
            p =>
            {
                var d = p - q;
                float along = Vector3.Dot(d, Joints.Side(Joints.Down, l)),
                    ring = (d - Joints.Side(Joints.Down, l) * along).Length() - .0775f;
                return MathF.Max(ring, MathF.Abs(along) - .036f) - .003f;
            }
        );
        sh.Into(_solid, _cell);
    }

    /// <summary>The torso, grown by a finger, cut at neck, sides and waist.</summary>
    private void Vest()
    {
        var torso = new Clay();
        torso.Limb(new(0, 1.0f, 0), new(0, 1.2f, .004f), .150f, .152f, .05f, .80f, Vector3.UnitZ);
        torso.Brick(new(0, 1.335f, -.004f), new(.172f, .145f, .112f), .085f, .05f);
        On(Bone.Chest);
        _solid.Paint(Mat.Cloth, _outfit.Vest, .08f);
        var vest = new Clay();
        float low = _outfit.Heavy ? 1.030f : 1.060f;
        vest.Add(
            new(-.25f, 1.0f, -.2f),
            new(.25f, 1.5f, .2f),
            0,
            p =>
            {
                float d = torso.Distance(p) - .026f;
                float box = MathF.Max(
                    MathF.Abs(p.X) - (p.Y > 1.36f ? Maths.Lerp(.19f, .120f, Maths.Smooth(1.33f, 1.42f, p.Y)) : .21f),
                    MathF.Max(p.Y - 1.475f, low - p.Y)
                );
                float neck = .082f - new Vector2(p.X, (p.Y - 1.485f) * 1.1f).Length();
                float m = MathF.Max(d, MathF.Max(box, neck));
                return m + .003f;
            }
        );
        vest.Into(
            _solid,
            _cell,
            p =>
            {
                float t = Maths.Smooth(1.24f, 1.10f, p.Y) * .9f;
                return ((byte)Bone.Chest, (byte)Bone.Spine, t);
            }
        );
    }

    /// <summary>What hangs on the vest.</summary>
    private void Gear()
    {
        Box(0, 1.345f, .134f, .205f, .130f, .030f, _outfit.Vest);
        for (int i = 0; i < 3; i++)
            Box(0, 1.305f + i * .036f, .1495f, .196f, .009f, .006f, _outfit.Pouch, 0, .05f, .002f);
        Box(-.052f, 1.378f, .152f, .070f, .032f, .008f, _outfit.Team, 0, .05f, .003f);
        for (int i = 0; i < 3; i++)
        {
            float x = -.076f + i * .076f,
                yaw = -x * 130;
            Box(x, 1.205f, .150f - MathF.Abs(x) * .12f, .066f, .118f, .044f, _outfit.Pouch, yaw);
            Box(x, 1.258f, .157f - MathF.Abs(x) * .12f, .068f, .030f, .046f, _outfit.Vest, yaw, .08f, .006f);
            Box(x, 1.242f, .182f - MathF.Abs(x) * .12f, .018f, .012f, .006f, _outfit.Team, yaw, .1f, .002f);
        }
        Box(-.168f, 1.20f, .052f, .040f, .110f, .076f, _outfit.Pouch, 10);
        Box(.168f, 1.20f, .052f, .040f, .120f, .070f, _outfit.Vest, -10);
        Box(.115f, 1.435f, .105f, .038f, .080f, .030f, "#1F2428", 8, .25f, .006f, Mat.Plain);
        _solid.Paint(Mat.Plain, "#1F2428", .3f);
        _solid.Rod(new(.128f, 1.47f, .10f), new(.140f, 1.60f, .075f), .0045f, .003f, 6);
        if (_outfit.Heavy)
        {
            Box(0, 1.335f, -.160f, .235f, .250f, .052f, _outfit.Vest, 0, .08f, .018f);
            Box(0, 1.30f, -.200f, .190f, .180f, .050f, _outfit.Pouch, 0, .08f, .018f);
            Box(0, 1.405f, -.192f, .130f, .034f, .012f, _outfit.Team, 0, .05f, .004f);
            Box(0, 1.335f, -.228f, .196f, .012f, .010f, _outfit.Vest, 0, .08f, .003f);
            Box(-.105f, 1.16f, -.150f, .090f, .090f, .050f, _outfit.Pouch, 15);
        }
        else
        {
            _solid.Push(Place.At(0, 1.30f, -.185f, 0, 0, 90));
            _solid.Paint(Mat.Cloth, _outfit.Pouch, .05f);
            _solid.Push(Matrix4x4.CreateTranslation(0, -.16f, 0));
            _solid.Lathe(14, true, new(.052f, 0), new(.064f, .012f), new(.064f, .308f), new(.052f, .32f));
            _solid.Pop();
            _solid.Paint(Mat.Cloth, _outfit.Team, .05f);
            foreach (float y in new[] { -.09f, .09f })
            {
                _solid.Push(Matrix4x4.CreateTranslation(0, y, 0));
                _solid.Lathe(14, false, new(.0665f, -.014f), new(.0665f, .014f));
                _solid.Pop();
            }
            _solid.Pop();
            Box(0, 1.17f, -.150f, .20f, .11f, .05f, _outfit.Vest, 0, .08f, .015f);
        }
        foreach (float x in new[] { -.088f, .088f })
        {
            _solid.Paint(Mat.Cloth, _outfit.Pouch, .06f);
            _solid.Tube(
                [
                    new(x, 1.395f, .128f),
                    new(x * 1.06f, 1.452f, .092f),
                    new(x * 1.10f, 1.492f, .030f),
                    new(x * 1.10f, 1.488f, -.045f),
                    new(x * 1.04f, 1.440f, -.112f),
                    new(x, 1.375f, -.140f),
                ],
                _ => new Vector2(.025f, .0085f),
                8
            );
            _solid.Paint(Mat.Plain, "#20262B", .4f);
            _solid.Push(Place.At(x * 1.03f, 1.425f, .119f, 0, -38));
            _solid.Box(0, 0, 0, .058f, .022f, .012f, .003f);
            _solid.Pop();
        }
    }

    private void Belt()
    {
        On(Bone.Hips);
        _solid.Paint(Mat.Plain, "#22272B", .2f);
        var belt = new Clay();
        belt.Add(
            new(-.25f, .95f, -.2f),
            new(.25f, 1.08f, .2f),
            0,
            p =>
            {
                float d = new Vector2(p.X / .170f, (p.Z + .004f) / .138f).Length();
                return MathF.Max((d - 1) * .15f - .014f, MathF.Abs(p.Y - 1.000f) - .024f) - .003f;
            }
        );
        belt.Into(_solid, _cell);
        Box(0, 1.012f, .146f, .050f, .040f, .012f, "#8A9298", 0, .7f, .003f, Mat.Metal);
        Box(-.135f, 1.0f, .095f, .072f, .090f, .045f, _outfit.Pouch, 50);
        Box(-.10f, 1.0f, -.125f, .100f, .085f, .045f, _outfit.Pouch, 25);
        Box(.09f, 1.0f, -.130f, .080f, .085f, .045f, _outfit.Vest, -25);
        On(Bone.ThighR);
        Box(.212f, .80f, .005f, .038f, .180f, .088f, "#20252A", -4, .2f, .008f, Mat.Plain);
        Box(.222f, .905f, -.012f, .026f, .070f, .040f, "#2E3338", -4, .3f, .006f, Mat.Plain);
        _solid.Paint(Mat.Plain, "#20252A", .1f);
        _solid.Push(Place.At(.106f, .78f, 0));
        _solid.Lathe(16, false, new(.108f, -.012f), new(.110f, .012f));
        _solid.Pop();
    }
}
