namespace Groundwork.Benchmarks;

/// <summary>Holds the files of a new company, which go when it has been measured.</summary>
internal sealed class TemporaryFolder : IDisposable
{
    private readonly DirectoryInfo files = Directory.CreateTempSubdirectory("groundwork-bench");

    public string Path => files.FullName;

    public void Dispose()
    {
        try { files.Delete(recursive: true); }
        catch (IOException) { } // something is still being written, such as a baked model
    }
}
