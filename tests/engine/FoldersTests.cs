using Kr.Engine;

namespace Engine.Tests;

public sealed class FoldersTests
{
    /// <summary>Or a forgotten line would let a test play with the companies of whoever runs it.</summary>
    [Fact]
    public void Nobody_gets_the_players_folder_without_asking_for_it()
    {
        string own = Folders.Persistent;
        Folders.Persistent = "";
        try { Assert.Throws<InvalidOperationException>(static () => Folders.Persistent); }
        finally { Folders.Persistent = own; }
        Assert.StartsWith(Path.GetTempPath(), own);
    }
}
