namespace Korvanth.Vashmere.UI;

/// <summary>Holds one value of a form and tells one listener of every set, by the player or by code, also of the same value.</summary>
public abstract class Field<T> : View
{
    private T _value = default!;

    /// <summary>A screen sets it only after it has filled the field, and takes it back when it closes.</summary>
    public Action<T>? ValueChanged { get; set; }

    public virtual T Value => _value;

    public virtual void SetValue(T value) => ApplyValue(value);

    /// <summary>Stores and tells. Subclasses show the value before or after.</summary>
    protected virtual void ApplyValue(T value)
    {
        _value = value;
        ValueChanged?.Invoke(_value);
    }
}
