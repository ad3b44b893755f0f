namespace Korvanth.Workshop.Weapons;

/// <summary>One line of a recipe. Any step may be repeated, or stand on both sides.</summary>
public abstract class Step
{
    public WeaponPart Part;
    public string Paint = "Metal";
    public float Shade = 1;
    public bool Twin; // also mirrored to the other side
    public int Repeat = 1;
    public Vector2 Every; // from one to the next

    public void Make(Kit k)
    {
        for (int i = 0; i < Repeat; i++)
        for (int side = 1; side >= (Twin ? -1 : 1); side -= 2)
        {
            k.Part(Part);
            k.Paint(Paint, Shade);
            k.Solid.Push(Matrix4x4.CreateScale(1, 1, side) * Matrix4x4.CreateTranslation(new(Every * i, 0)));
            Build(k);
            k.Solid.Pop();
        }
        k.Settle();
    }

    protected abstract void Build(Kit k);
}
