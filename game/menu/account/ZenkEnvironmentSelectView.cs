/*
 * Wires up each environment entry below this view, inactive ones included, and passes a click on
 * to EnvironmentSelected, which is read only at the click and may be set later.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main;

/// <summary>Test builds ask here which backend to use.</summary>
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
