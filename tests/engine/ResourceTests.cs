/*
 * Checks that an asset is disposed if its load is released while the loader is still at work. Two
 * events hold the loader in the middle, so that the release surely comes before the asset does.
 */
using Kr.Engine;

namespace Engine.Tests;

public class ResourceTests : EngineTest
{
    private sealed class Asset : IDisposable
    {
        public readonly ManualResetEventSlim IsGone = new();

        public void Dispose() => IsGone.Set();
    }

    [Fact]
    public void What_nobody_wants_any_more_when_it_comes_does_not_stay_in_memory()
    {
        var asset = new Asset();
        using var isBegun = new ManualResetEventSlim();
        using var mayCome = new ManualResetEventSlim();
        Resources.Register("slow", () =>
        {
            isBegun.Set();
            mayCome.Wait();
            return asset;
        });
        AssetLoad<Asset> load = Resources.LoadAsync<Asset>("slow");
        // Releasing before the loader has begun would test another case, in which the asset might
        // never be made.
        isBegun.Wait();
        Resources.Release(load);
        mayCome.Set();
        Assert.True(asset.IsGone.Wait(TimeSpan.FromSeconds(30)));
    }
}
