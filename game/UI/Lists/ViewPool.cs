namespace Korvanth.Vashmere.UI;

/// <summary>A fixed number of copies of a template, placed beside it. Screens show and hide them instead of creating new ones.</summary>
public class ViewPool<TView>
    where TView : View
{
    public TView[] Views { get; }

    /// <summary>The number of views returned since the last reset.</summary>
    public int Counter { get; private set; }

    /// <summary>The views returned by the last <see cref="GetMany"/>.</summary>
    public TView[] ShownViews { get; private set; } = [];

    public int Size => Views.Length;
    public bool HasAvailable => Counter < Views.Length;

    public ViewPool(TView template, int size)
    {
        if (template == null)
            throw new ArgumentNullException("viewPrefab");
        Views = new TView[size];
        for (int i = 0; i < size; i++)
        {
            Views[i] = EngineObject.Clone(template, template.Transform.Parent);
            HideView(Views[i]);
        }
        HideView(template);
    }

    protected virtual void ShowView(TView view) => view.Show();

    protected virtual void HideView(TView view) => view.Hide();

    /// <summary>Shows the next view and returns it.</summary>
    public TView Get()
    {
        if (!HasAvailable)
            throw new IndexOutOfRangeException($"Pool size exceeded, can't return {Counter} element, pool size is {Views.Length}");
        var view = Views[Counter++];
        ShowView(view);
        return view;
    }

    /// <summary>Starts again with the first view, without hiding any.</summary>
    public void ResetCounter() => Counter = 0;

    public void HideUnused()
    {
        for (int i = Counter; i < Views.Length; i++)
            HideView(Views[i]);
    }

    /// <summary>Shows this number of views and hides the others.</summary>
    public TView[] GetMany(int count)
    {
        if (count > Views.Length)
            throw new IndexOutOfRangeException($"Pool size exceeded, can't return {count} elements, pool size is {Views.Length}");
        ResetCounter();
        for (int i = 0; i < Views.Length; i++)
            if (i < count)
                ShowView(Views[i]);
            else
                HideView(Views[i]);
        return ShownViews = Views[..count];
    }

    public void HideAll() => GetMany(0);
}
