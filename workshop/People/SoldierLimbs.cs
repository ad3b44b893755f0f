/*
 * Adds the equipment worn on one side of the body to the mesh that a fitting is building. Build
 * works out the bones of that side and hands them to one method per item. Each method calls
 * fitting.On for its bone, sets a paint and then adds geometry; bone and paint stay in force until
 * changed, so that order matters. Positions are those of the whole body in its rest pose, often
 * written as offsets from Joints.At.
 */
using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>The equipment of one arm and one leg: boot, glove, pads, and the team's patch on the shoulder.</summary>
internal static class SoldierLimbs
{
    public static void Build(CharacterFitting fitting, bool left)
    {
        // The rest of each limb is reached by counting on from these two: thigh + 1 is the shin,
        // thigh + 2 the foot, arm + 1 the forearm and arm + 2 the hand. The Bone enum must keep
        // each limb's bones in this order.
        Bone thigh = left ? Bone.ThighL : Bone.ThighR,
            arm = left ? Bone.ArmL : Bone.ArmR;
        Boot(fitting, thigh + 2, left);
        ThighPocket(fitting, thigh, left);
        Glove(fitting, arm + 2, left);
        KneePad(fitting, thigh + 1);
        ElbowPad(fitting, arm + 1, left);
        Patch(fitting, arm, left);
    }

    private static void Boot(CharacterFitting fitting, Bone foot, bool left)
    {
        var (solid, ankle) = (fitting.Solid, Joints.At(foot));
        fitting.On(foot);
        solid.Paint(Mat.Plain, fitting.Outfit.Boot, 0.18f);
        // Clay carries no paint of its own and gets the solid's current one at Into, so leather
        // and sole need separate clays with a Paint before each.
        var leather = new Clay();
        leather.Limb(ankle + new Vector3(0, 0.09f, 0.004f), ankle + new Vector3(0, -0.02f, 0), 0.0600f, 0.0560f, 0.03f);
        Vector3 heel = ankle + new Vector3(0, -0.045f, -0.030f),
            toes = ankle + Joints.Side(new(0.010f, -0.052f, 0.150f), left);
        leather.Limb(heel, toes, 0.0540f, 0.0500f, 0.03f, 0.92f, Vector3.UnitY);
        leather.Brick(ankle + new Vector3(0, -0.125f, 0.06f), new(0.2f, 0.04f, 0.3f), 0.002f, 0.004f, cuts: true);
        leather.Into(solid, fitting.Cell * 0.9f);

        solid.Paint(Mat.Plain, "#17191B", 0.1f);
        var sole = new Clay();
        heel = ankle + new Vector3(0, -0.088f, -0.034f);
        toes = ankle + Joints.Side(new(0.010f, -0.088f, 0.152f), left);
        sole.Limb(heel, toes, 0.0570f, 0.0560f, 0.005f);
        sole.Brick(ankle + new Vector3(0, -0.128f, 0.06f), new(0.2f, 0.024f, 0.3f), 0.002f, 0.002f, cuts: true);
        sole.Brick(ankle + new Vector3(0, -0.020f, 0.06f), new(0.2f, 0.052f, 0.3f), 0.002f, 0.002f, cuts: true);
        sole.Into(solid, fitting.Cell * 0.8f);

        solid.Paint(Mat.Plain, "#1E2226", 0.1f);
        fitting.Strap(ankle + new Vector3(0, 0.040f, 0.002f), 0.0610f, 0.020f);
    }

    /// <summary>A pocket on the left thigh. The holster is on the right one.</summary>
    private static void ThighPocket(CharacterFitting fitting, Bone thigh, bool left)
    {
        if (!left)
            return;
        var solid = fitting.Solid;
        fitting.On(thigh);
        solid.Paint(Mat.Cloth, fitting.Outfit.Trousers, 0.03f);
        // Has to follow Paint, because it scales the current colour, here to 86 % of the trousers'
        // own.
        solid.Tint *= 0.86f;
        solid.Push(Place.At(-0.205f, 0.70f, 0, 6));
        solid.Box(0, 0, 0, 0.040f, 0.150f, 0.115f, 0.012f);
        solid.Box(-0.004f, 0.068f, 0, 0.042f, 0.036f, 0.122f, 0.008f);
        solid.Pop();
    }

    private static void Glove(CharacterFitting fitting, Bone hand, bool left)
    {
        fitting.On(hand);
        fitting.Solid.Push(Joints.Wrist(left));
        Gloves.Glove(fitting.Solid, left, fitting.Cell * 0.72f, fitting.Outfit.Glove, fitting.Outfit.Team);
        fitting.Solid.Pop();
    }

    private static void KneePad(CharacterFitting fitting, Bone shin)
    {
        fitting.On(shin);
        var knee = Joints.At(shin);
        fitting.Solid.Paint(Mat.Plain, fitting.Outfit.Vest, 0.22f);
        var pad = new Clay();
        pad.Brick(knee + new Vector3(0, -0.005f, 0.060f), new(0.056f, 0.074f, 0.026f), 0.024f, 0.01f);
        pad.Brick(knee + new Vector3(0, 0, 0.080f), new(0.034f, 0.046f, 0.020f), 0.014f, 0.008f);
        pad.Into(fitting.Solid, fitting.Cell);
        fitting.Solid.Paint(Mat.Plain, "#1E2226", 0.1f);
        fitting.Strap(knee + new Vector3(0, -0.045f, 0), 0.0800f, 0.022f, 0.0015f);
    }

    private static void ElbowPad(CharacterFitting fitting, Bone forearm, bool left)
    {
        fitting.On(forearm);
        fitting.Solid.Paint(Mat.Plain, fitting.Outfit.Vest, 0.22f);
        var middle = Joints.At(forearm) + Joints.Side(Joints.Down * 0.01f, left) + new Vector3(0, 0, -0.036f);
        new Clay().Egg(middle, new(0.046f, 0.056f, 0.034f), 0.01f).Into(fitting.Solid, fitting.Cell);
    }

    /// <summary>A ring around the upper arm in the team's colour.</summary>
    private static void Patch(CharacterFitting fitting, Bone arm, bool left)
    {
        fitting.On(arm);
        fitting.Solid.Paint(Mat.Cloth, fitting.Outfit.Team, 0.05f);
        var down = Joints.Side(Joints.Down, left);
        var middle = Joints.At(arm) + down * 0.085f;
        var reach = new Vector3(0.1f);
        new Clay()
            .Add(
                middle - reach,
                middle + reach,
                0,
                p =>
                {
                    // Signed distance to a filled cylinder around the arm's axis, negative inside;
                    // down must have length 1. Max intersects the side with the two ends, and the
                    // last 0.003 grows both, to a radius of 0.0805 and a half height of 0.039. A
                    // point 0.080 from the axis and 0.010 along it gives max(0.0025, -0.026) -
                    // 0.003 = -0.0005, just inside. The box of 0.1 each way must enclose this
                    // shape.
                    var along = Vector3.Dot(p - middle, down);
                    var outwards = (p - middle - down * along).Length() - 0.0775f;
                    return MathF.Max(outwards, MathF.Abs(along) - 0.036f) - 0.003f;
                }
            )
            .Into(fitting.Solid, fitting.Cell);
    }
}
