using System.Runtime.ExceptionServices;
using Microsoft.Win32.SafeHandles;

namespace Kr.Engine;

/// <summary>Writes files so that at any moment, whatever fails, either the old file or the whole new one is there.</summary>
public static class DurableFile
{
    /// <param name="path">The file to make or replace.</param>
    /// <param name="write">Fills the new file and leaves the stream open.</param>
    /// <param name="toDisk">False does not wait for the disk; <see cref="Flush"/> can do that later.</param>
    public static void Write(string path, Action<Stream> write, bool toDisk = true)
    {
        string neighbour = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        FileStream stream = HeldFile.Await(() => File.Create(neighbour)); // fails while another program writes it, whose file must stay
        try
        {
            using (stream)
            {
                write(stream);
                stream.Flush(toDisk);
            }
            HeldFile.Await(() => File.Move(neighbour, path, overwrite: true));
        }
        catch
        {
            File.Delete(neighbour); // a full disk needs the space
            throw;
        }
    }

    /// <summary>Waits until files are on the disk. All at once, which takes little longer than one.</summary>
    public static void Flush(IEnumerable<string> paths)
    {
        try { Parallel.ForEach(paths, Flush); }
        catch (AggregateException e) { ExceptionDispatchInfo.Throw(e.InnerExceptions[0]); } // callers know what a disk can do
    }

    private static void Flush(string path)
    {
        using SafeFileHandle file = HeldFile.Await(() => File.OpenHandle(path, access: FileAccess.ReadWrite));
        RandomAccess.FlushToDisk(file);
    }

    /// <summary>Moves a file that cannot be read out of the way, for a person who may want to rescue it.</summary>
    public static void SetAside(string path)
    {
        try { File.Move(path, path + ".damaged", overwrite: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, path); }
    }
}
