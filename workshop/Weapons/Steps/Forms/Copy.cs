/*
 * Runs the steps of the recipe named by Of in the same kit, shifted by At.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>All steps of another recipe, in that recipe's colours.</summary>
public sealed class Copy : Step
{
    public string Of = "";
    public Vector2 At;

    protected override void Build(Kit k)
    {
        k.Solid.Push(Matrix4x4.CreateTranslation(new(At, 0)));
        var other = Armoury.Recipe(Of);
        var mine = k.Colours(other);
        foreach (var s in other.Parts)
            s.Make(k);
        // Later steps of the outer recipe need their own colours again.
        k.Colours(mine);
        k.Solid.Pop();
    }
}
