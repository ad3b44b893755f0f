/*
 * Pins down the conventions and edge cases of the maths helpers, curves, gradients, random ranges
 * and boxes. The tests share no state and create no Client. Near compares vectors with a tolerance
 * for float rounding, while results that must be exact use plain equality.
 */
namespace Korvanth.Tests.Engine;

public class NumbersTests
{
    private static void Near(Vector3 expected, Vector3 got) =>
        Assert.True(Vector3.Distance(expected, got) < 1e-3f, $"expected {expected}, got {got}");

    [Fact]
    public void Positive_angles_turn_right_and_down()
    {
        Near(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, 90, 0)));
        Near(-Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, Maths.Euler(90, 0, 0)));
        // The rotations are around z, then x, then y.
        Near(new(0, -1, 0), Vector3.Transform(Vector3.UnitX, Maths.Euler(0, 45, 270)));
        foreach (var angles in (Vector3[])[new(10, 350, 20), new(300, 5, 359), new(89, 120, 0), new(271, 200, 90)])
            Assert.True(Vector3.Distance(angles, Maths.EulerAngles(Maths.Euler(angles))) < 0.02f, $"{angles}");
        // At x = 90, y and z turn about the same axis, so only their difference survives: 50 - 20
        // = 30 goes to y, and z becomes 0. At -90 it is their sum, 70, and x is reported as 270.
        Near(new(90, 30, 0), Maths.EulerAngles(Maths.Euler(90, 50, 20)));
        Near(new(270, 70, 0), Maths.EulerAngles(Maths.Euler(-90, 50, 20)));
    }

    [Fact]
    public void Zero_vectors_do_not_lead_to_invalid_numbers()
    {
        // The short way from 350 to 10 is 20 degrees, and a quarter of it gives 355.
        Assert.Equal(
            (355f, 0f, 1f, Vector3.Zero, Quaternion.Identity),
            (
                Maths.LerpAngle(350, 10, 0.25f),
                Maths.Angle(Vector3.UnitX, Vector3.Zero),
                Maths.Sign(0),
                Maths.Normalize(Vector3.Zero),
                Maths.LookRotation(Vector3.Zero)
            )
        );
        Near(Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, Maths.LookRotation(Vector3.UnitY)));
        Assert.Equal((2f, 1f), (Maths.Lerp(1, 2, 5), Maths.Lerp(1, 2, -5)));
        var (at, speed, steps) = (0f, 0f, 0);
        for (; MathF.Abs(at - 1) > 0.01f && steps < 1000; steps++)
        {
            var before = at;
            at = Maths.SmoothDamp(at, 1, ref speed, 0.3f, delta: 1 / 60f);
            // A step may neither move back nor overshoot the target.
            Assert.InRange(at, before, 1);
        }
        Assert.InRange(steps, 30, 80);
        Assert.True(Maths.Approximately(1, 1 + 5e-7f) && !Maths.Approximately(1, 1.00001f) && Maths.Approximately(0, 0));
    }

    [Fact]
    public void Curves_keep_their_last_value_and_random_numbers_their_range()
    {
        var curve = Curve.Parse("1:2 3:4");
        // Times before the first key or after the last take that key's value, and an empty curve
        // yields 0.
        Assert.Equal((2f, 3f, 4f, 0f), (curve.Evaluate(0), curve.Evaluate(2), curve.Evaluate(9), new Curve().Evaluate(1)));
        Assert.Equal(Color.White, Gradient.Parse("0:#000000 1:#FFFFFF").Evaluate(2));
        for (int i = 0; i < 200; i++)
        {
            // For integers the upper bound is exclusive, so only 2 and 3 may appear; the float
            // version also accepts swapped bounds.
            Assert.InRange(Rand.Range(2, 4), 2, 3);
            Assert.InRange(Rand.Range(4f, 2f), 2, 4);
        }
        Assert.Equal(5, Rand.Range(5, 3));
        var box = new Box(Vector3.Zero, new(2));
        // A size of 2 reaches 1 from the centre, and the boundary counts as inside.
        Assert.True(box.Contains(new(1, 1, -1)) && !box.Contains(new(1.01f, 0, 0)));
    }
}
