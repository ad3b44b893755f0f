namespace Korvanth.Vashmere.UI;

/// <summary>A part of a long list: where it begins, and how many are wanted.</summary>
public struct Paging(int offset, int limit)
{
    public int Offset = offset;
    public int Limit = limit;
}

/// <summary>Gives a list its items piece by piece, and calls back on the main thread.</summary>
public interface IPagedDataSource<T>
{
    void Load(Paging paging, Action<T[]> success, Action<Exception> failed);
}

/// <summary>It also knows how many there are in all.</summary>
public interface ICountedDataSource<T> : IPagedDataSource<T>
{
    void LoadCount(Action<int> success, Action<Exception> failed);
}

/// <summary>Counts in pages; the first is 0.</summary>
public interface IPageNumberDataSource<T>
{
    void Load(int page, int size, Action<T[]> success, Action<Exception> failed);
}

public interface IAsyncPagedDataSource<T>
{
    Task<int> LoadCount();
    Task<T[]> Load(int page, int size);
}

public interface IAsyncDataSource<T>
{
    Task<T[]> Load();
}

/// <summary>Lets a source that counts in pages serve a list that counts in items.</summary>
public sealed class PageNumberDataSourceAdapter<T>(IPageNumberDataSource<T> source) : IPagedDataSource<T>
{
    public void Load(Paging paging, Action<T[]> success, Action<Exception> failed)
    {
        var page = paging.Limit == 0 ? 0 : paging.Offset / paging.Limit;
        if (page * paging.Limit != paging.Offset)
            throw new InvalidOperationException("Unsupported format");
        source.Load(page, paging.Limit, success, failed);
    }
}
