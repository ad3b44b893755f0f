/*
 * Gathers the clicks of the backend buttons below it into EnvironmentSelected, which is read at
 * the click and so can be set after the view's creation.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main;

/// <summary>Lets testers choose a backend. Only test builds show it.</summary>
public sealed class ZenkEnvironmentSelectView : View
{
    public Action<ZenkEnvironment>? EnvironmentSelected { get; set; }

    protected override void OnCreated()
    {
        foreach (var view in GetComponentsInChildren<ZenkEnvironmentView>(inactive: true))
        {
            view.SceneObject.SetActive(true);
            view.Clicked = environment => EnvironmentSelected?.Invoke(environment);
        }
    }
}
