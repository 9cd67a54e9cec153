using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>
/// Reads the records of a section. One that is damaged is logged and left out: only a company without any sound backup has such records,
/// and it goes on without them.
/// </summary>
public static class KrSavedRecords
{
    public static List<T> ReadAll<T>(this KrFile.KrFileDataList section) where T : class => [.. section.Select(TryDecode<T>).OfType<T>()];

    /// <summary>The only record of a section that has one for everything; null when the section is empty.</summary>
    public static T? ReadFirst<T>(this KrFile.KrFileDataList section) where T : class => TryDecode<T>(section[0]);

    private static T? TryDecode<T>(KrFile.KrFileDataChunk? chunk) where T : class
    {
        try { return chunk?.GetData<T>(); }
        catch (Exception e)
        {
            Log.Exception(e, typeof(T));
            return null;
        }
    }
}
