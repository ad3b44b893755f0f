namespace Korvanth.Workshop.Weapons;

/// <summary>One element of a weapon's recipe. Every step can be repeated or mirrored.</summary>
public abstract class Step
{
    public ModelPart Part;
    public string Paint = "Metal";
    public float Shade = 1;
    public bool Twin; // also adds the mirror image on the other side
    public int Repeat = 1;
    public Vector2 Every; // the distance between repetitions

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
