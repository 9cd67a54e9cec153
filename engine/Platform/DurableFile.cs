namespace Kr.Engine;

/// <summary>Writes files so that at any moment, whatever fails, either the old file or the whole new one is there.</summary>
public static class DurableFile
{
    public static void Write(string path, Action<Stream> write)
    {
        string neighbour = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            using (FileStream stream = File.Create(neighbour))
            {
                write(stream);
                stream.Flush(flushToDisk: true);
            }
            File.Move(neighbour, path, overwrite: true);
        }
        catch
        {
            File.Delete(neighbour); // a full disk needs the space
            throw;
        }
    }

    /// <summary>Moves a file that cannot be read out of the way, for a person who may want to rescue it.</summary>
    public static void SetAside(string path)
    {
        try { File.Move(path, path + ".damaged", overwrite: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, path); }
    }
}
