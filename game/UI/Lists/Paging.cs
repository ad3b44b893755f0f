namespace Korvanth.Vashmere.UI;

/// <summary>A range of a long list: the index of its first item and the highest number of items.</summary>
public struct Paging(int offset, int limit)
{
    public int Offset = offset;
    public int Limit = limit;
}

/// <summary>Loads the items of a list in parts. The callbacks run on the main thread.</summary>
public interface IPagedDataSource<T>
{
    void Load(Paging paging, Action<T[]> success, Action<Exception> failed);
}

/// <summary>A data source that also knows the total number of items.</summary>
public interface ICountedDataSource<T> : IPagedDataSource<T>
{
    void LoadCount(Action<int> success, Action<Exception> failed);
}

/// <summary>Loads the items of a list by page number. The first page is 0.</summary>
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

/// <summary>Makes a data source with page numbers usable for a list that asks for ranges.</summary>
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
