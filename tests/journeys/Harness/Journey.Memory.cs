using Kr.Engine;

namespace Journeys;

// Memory: what stays in use.
public abstract partial class Journey
{
    /// <summary>Megabytes of objects that are still in use. Everything else is thrown away first.</summary>
    protected static double MeasureMemory()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true) / 1048576.0;
    }

    /// <summary>
    /// Meshes and textures on the GPU. It lets go of a few with each picture that is drawn, and only of what memory has let go of: measure
    /// that first.
    /// </summary>
    protected int CountOnGpu()
    {
        const int Enough = 200;
        bool isCovered = WorldPicture.IsCovered;
        WorldPicture.IsCovered = true;
        for (int i = 0; i < Enough; i++) Window.Draw();
        WorldPicture.IsCovered = isCovered;
        return PictureStatistics.Uploaded;
    }
}
