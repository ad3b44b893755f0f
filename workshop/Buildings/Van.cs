/*
 * Models the van as two stacked slabs and adds glass, seams, bumpers, lamps, signs, wheels and a
 * loaded roof rack to the Solid it is given. The side outlines are drawn in a turned frame; after
 * its Pop, the rest uses the van's own axes, with the ground at y 0. The half width w ties the
 * slabs, side glass, seams and shop signs together. Build leaves the caller's placement as it was,
 * but not the paint.
 */
namespace Korvanth.Workshop.Buildings;

/// <summary>A rounded delivery van, 4.4 m long, nose along +z.</summary>
public static class Van
{
    public static void Build(Solid s)
    {
        const float w = .92f;
        // A local point (a, b, c) becomes (-c, b, a), so positive z in this frame is the van's -x
        // side.
        s.Push(Place.Of(Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitX, default)); // outline x = forward, extruded across
        s.Paint(Mat.Metal, "#3E8F92", .35f);
        // The two notches in the underside are the wheel arches. They span -1.78 to -.95 and .92
        // to 1.75, so their middles match the wheels at z -1.36 and 1.34.
        s.Slab(
            [
                new(-2.15f, .42f),
                new(-1.78f, .42f),
                new(-1.70f, .66f),
                new(-1.50f, .82f),
                new(-1.22f, .82f),
                new(-1.02f, .66f),
                new(-.95f, .42f),
                new(.92f, .42f),
                new(1.0f, .66f),
                new(1.2f, .82f),
                new(1.48f, .82f),
                new(1.68f, .66f),
                new(1.75f, .42f),
                new(2.16f, .44f),
                new(2.20f, .62f),
                new(2.16f, 1.02f),
                new(-2.18f, 1.02f),
            ],
            -w,
            w,
            .06f
        );
        s.Paint(Mat.Metal, "#F2E6CE", .35f);
        // The cabin starts at y 1.02, where the lower body ends, and is .015 narrower on each
        // side.
        s.Slab(
            [
                new(-2.18f, 1.02f),
                new(2.16f, 1.02f),
                new(2.02f, 1.16f),
                new(1.62f, 1.80f),
                new(1.42f, 1.93f),
                new(1.1f, 1.98f),
                new(-1.95f, 1.98f),
                new(-2.12f, 1.88f),
            ],
            -w + .015f,
            w - .015f,
            .10f,
            0
        );
        s.Paint(Mat.Plain, "#1D3039", .95f);
        foreach (float z in new[] { -w + .005f, w - .005f })
        {
            // o points outwards, so z + o is the lower bound on one side and the upper on the
            // other: z -.915 gives -.927 to -.915. Min and Max keep the bounds in rising order.
            float o = MathF.Sign(z) * .012f;
            s.Slab(
                [new(.78f, 1.18f), new(1.72f, 1.18f), new(1.44f, 1.70f), new(1.30f, 1.76f), new(.78f, 1.76f)],
                Math.Min(z, z + o),
                Math.Max(z, z + o)
            );
            s.Slab([new(-.1f, 1.2f), new(.66f, 1.2f), new(.66f, 1.76f), new(-.1f, 1.76f)], Math.Min(z, z + o), Math.Max(z, z + o));
        }
        s.Paint(Mat.Plain, "#2E3B41", .3f);
        foreach (float z in new[] { -w - .006f, w + .006f })
        {
            // This seam runs midway between the two panes, which end at .66 and begin at .78.
            s.Box(.72f, 1.1f, z, .015f, 1.2f, .012f);
            s.Box(-.2f, 1.1f, z, .015f, 1.2f, .012f);
            s.Box(-.9f, 1.16f, z, 1.4f, .03f, .014f);
            s.Box(.5f, .98f, z + MathF.Sign(z) * .015f, .16f, .035f, .03f, .008f);
        }
        s.Pop();
        // windscreen, nose, bumpers, lamps
        s.Paint(Mat.Plain, "#1D3039", .95f);
        // The glass lies just outside the sloping front: at y 1.20 the cabin is at z 1.995 and the
        // pane at 2.015.
        s.Poly(
            new(0, .55f, .83f),
            new(-.76f, 1.20f, 2.015f),
            new(.76f, 1.20f, 2.015f),
            new(.72f, 1.76f, 1.665f),
            new(-.72f, 1.76f, 1.665f)
        );
        s.Poly(-Vector3.UnitZ, new(-.66f, 1.2f, -2.19f), new(.66f, 1.2f, -2.19f), new(.64f, 1.72f, -2.165f), new(-.64f, 1.72f, -2.165f));
        s.Paint(Mat.Plain, "#C9C2B2", .6f);
        s.Box(0, .46f, 2.2f, 1.86f, .16f, .14f, .04f);
        s.Box(0, .46f, -2.19f, 1.86f, .16f, .14f, .04f);
        s.Paint(Mat.Plain, "#2B3338", .2f);
        s.Box(0, .78f, 2.19f, .8f, .2f, .03f, .01f);
        foreach (float x in new[] { -.66f, .66f })
        {
            s.Paint(Mat.Plain, "#FFF3D2", .9f);
            s.Push(Place.At(x, .80f, 2.16f, 0, 90));
            s.Lathe(14, true, new(.13f, 0), new(.13f, .05f), new(.10f, .07f));
            s.Pop();
            s.Paint(Mat.Plain, "#C4382B", .6f);
            s.Box(x * 1.18f, .86f, -2.18f, .12f, .3f, .05f, .015f);
        }
        // Signs face -z, as the rear does, so the plate needs no turn. It lies .01 beyond the
        // bumper, which ends at z -2.26.
        Signs.Paint(s, Signs.Plate, 0, .62f, .46f, .2f, -2.27f);
        s.Push(Place.At(-w - .012f, 0, 0, 90));
        // The two sides are turned opposite ways, so local x runs in opposite directions along the
        // van. The opposite signs of 1.02 put both signs at z -1.02.
        Signs.Paint(s, Signs.Shop, 1.02f, 1.5f, 1.5f, .38f, -.0f);
        s.Pop();
        s.Push(Place.At(w + .012f, 0, 0, -90));
        Signs.Paint(s, Signs.Shop, -1.02f, 1.5f, 1.5f, .38f, -.0f);
        s.Pop();
        foreach (float x in new[] { -.80f, .80f })
        foreach (float z in new[] { -1.36f, 1.34f })
        {
            // The turn lays the lathe's axis across the van. The height equals the tyre's radius,
            // so the wheel touches the ground, and the profiles are symmetric, so one turn serves
            // both sides.
            s.Push(Place.At(x, .33f, z, 0, 0, 90));
            s.Paint(Mat.Plain, "#26282B", .1f);
            s.Lathe(20, true, new(.27f, -.11f), new(.33f, -.09f), new(.33f, .09f), new(.27f, .11f));
            s.Paint(Mat.Plain, "#EADFC8", .5f);
            s.Lathe(14, true, new(.19f, -.125f), new(.19f, .125f));
            s.Paint(Mat.Plain, "#3E8F92", .5f);
            s.Lathe(10, true, new(.07f, -.15f), new(.07f, .15f));
            s.Pop();
        }
        s.Paint(Mat.Plain, "#3B464C", .3f);
        foreach (float x in new[] { -.7f, .7f })
            s.Box(x, 2.06f, -.5f, .04f, .04f, 2.5f, .01f);
        // The six bars run from z -1.7 to .7, within the rails, which span -1.75 to .75.
        for (int i = 0; i < 6; i++)
            s.Box(0, 2.06f, -1.7f + i * .48f, 1.44f, .03f, .04f, .008f);
        // The load rests on the rails, whose top is 2.06 + .02 = 2.08.
        s.Push(Place.At(.1f, 2.08f, -.9f, 4));
        s.Paint(Mat.Wood, "#C2945E");
        s.Box(0, .17f, 0, .9f, .34f, 1.1f, .02f);
        s.Paint(Mat.Cloth, "#D8643F");
        s.Box(0, .18f, .95f, .85f, .3f, .6f, .1f);
        s.Pop();
    }
}
