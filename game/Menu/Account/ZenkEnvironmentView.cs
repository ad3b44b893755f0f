/*
 * Turns a click on its button into a call of Clicked with the button's own Environment.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main;

/// <summary>The button for one backend.</summary>
public sealed class ZenkEnvironmentView : View
{
    [Field]
    public ZenkEnvironment Environment;

    public Action<ZenkEnvironment>? Clicked { get; set; }

    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += () => Clicked?.Invoke(Environment);
}
