using System.Collections;

namespace Kr.Shading;

/// <summary>Has all shaders compiled while the loading screen is shown, so that nothing stutters when it is first seen.</summary>
public static class KrShaderVariantCollection
{
    /// <param name="loadAsync">Has no effect: the frames always go on.</param>
    /// <param name="amountPerIteration">Shaders in each frame; 0 takes the usual number.</param>
    /// <param name="useInstancing">Has no effect: everything is drawn in instances.</param>
    /// <param name="debugShader">Names each shader in the log.</param>
    public readonly record struct WarmUpParameters(bool loadAsync, int amountPerIteration, bool useInstancing, bool debugShader);

    private const int UsualAmount = 10;

    /// <summary>Seconds after which the game goes on without the rest.</summary>
    private const double Patience = 20;

    public static bool isWarmedUp { get; private set; }

    public static IEnumerator WarmCurrentCollection(WarmUpParameters parameters)
    {
        if (isWarmedUp && WorldPicture.HasAllShaders)
        {
            Log.Info("Shader warm up skipped. Collection is already warmed.");
            yield break;
        }
        double start = Clock.RealNow;
        int before = WorldPicture.ShadersInAFrame;
        WorldPicture.ShadersInAFrame = parameters.amountPerIteration > 0 ? parameters.amountPerIteration : UsualAmount;
        WorldPicture.LogsShaders = parameters.debugShader;
        while (!WorldPicture.HasAllShaders && Clock.RealNow < start + Patience) yield return null;
        WorldPicture.LogsShaders = false;
        WorldPicture.ShadersInAFrame = before;
        isWarmedUp = true;
        double seconds = Math.Round(Clock.RealNow - start, 1);
        Log.Info($"[Shaders]: Number of warmed shader variants: {WorldPicture.PreparedShaders}\nWarmup took {seconds} seconds.");
    }
}
