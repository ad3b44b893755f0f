namespace Korvanth.Vashmere.UI;

/// <summary>The base of all form fields. It holds a value and reports every change.</summary>
public abstract class Field<T> : View
{
    private T _value = default!;

    /// <summary>
    /// Runs whenever the value is set, by the player or by code, even to the same value. Set it after filling the field, and clear it when
    /// the screen closes.
    /// </summary>
    public Action<T>? ValueChanged { get; set; }

    public virtual T Value => _value;

    public virtual void SetValue(T value) => ApplyValue(value);

    /// <summary>Stores the value and raises <see cref="ValueChanged"/>. Derived classes also display it.</summary>
    protected virtual void ApplyValue(T value)
    {
        _value = value;
        ValueChanged?.Invoke(_value);
    }
}
