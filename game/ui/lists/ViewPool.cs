namespace Korvanth.Vashmere.UI;

/// <summary>A fixed number of views made from one, which lies in the screen where they shall stand. A screen shows and hides them; it never makes new ones.</summary>
public class ViewPool<TView>
    where TView : View
{
    public TView[] Views { get; }

    /// <summary>How many have been handed out since the last reset.</summary>
    public int Counter { get; private set; }

    /// <summary>Those of the last <see cref="GetMany"/>.</summary>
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

    /// <summary>The next one, shown.</summary>
    public TView Get()
    {
        if (!HasAvailable)
            throw new IndexOutOfRangeException($"Pool size exceeded, can't return {Counter} element, pool size is {Views.Length}");
        var view = Views[Counter++];
        ShowView(view);
        return view;
    }

    /// <summary>Begins again with the first, and hides nothing.</summary>
    public void ResetCounter() => Counter = 0;

    public void HideUnused()
    {
        for (int i = Counter; i < Views.Length; i++)
            HideView(Views[i]);
    }

    /// <summary>Shows exactly so many.</summary>
    public TView[] GetMany(int count)
    {
        for (int i = 0; i < Views.Length; i++)
            if (i < count)
                ShowView(Views[i]);
            else
                HideView(Views[i]);
        return ShownViews = Views[..count];
    }

    public void HideAll() => GetMany(0);
}
