using Kr.Engine;

namespace Journeys;

public abstract partial class Journey
{
    /// <summary>Lets one game frame pass, without drawing it.</summary>
    protected void Step()
    {
        GameLoop.Frame(FrameLength);
        if (IsWatched) { Window.Draw(); GameLoop.EndFrame(); Window.Show(); Thread.Sleep(10); }
        else GameLoop.EndFrame();
    }

    protected void Steps(int frames)
    {
        for (; frames > 0; frames--) Step();
    }

    /// <summary>Lets this many unscaled seconds pass.</summary>
    protected void Pass(float seconds) => Steps((int)MathF.Ceiling(seconds / FrameLength - 0.01f));

    /// <summary>Plays on until something is so; fails when it takes longer than <paramref name="seconds"/>.</summary>
    protected void Until(Func<bool> condition, string what, float seconds = 10)
    {
        for (double end = Clock.UnscaledNow + seconds; !condition(); Step())
            if (Clock.UnscaledNow >= end) throw new JourneyException($"waited {seconds} s in vain: {what}");
    }

    /// <summary>Like <see cref="Until"/> for what other threads and the disk do in real time, such as loading.</summary>
    protected void Await(Func<bool> condition, string what, float seconds = 60)
    {
        for (double end = Clock.RealNow + seconds; !condition(); Step())
        {
            if (Clock.RealNow >= end) throw new JourneyException($"waited {seconds} real seconds in vain: {what}");
            Thread.Sleep(1);
        }
    }

    /// <summary>Draws the present frame, once its meshes and textures are ready, and saves it as out/JOURNEY-name.png.</summary>
    protected void Picture(string name)
    {
        do
        {
            Settle();
            Window.Draw();
        }
        while (!WorldPicture.IsComplete);
        Window.SavePicture(Path.Combine(Harness.OutFolder, $"{Name}-{name}.png"));
        Window.Show();
    }

    /// <summary>Draws coarse pictures until all textures are painted and all meshes have been uploaded.</summary>
    private void Settle()
    {
        if (WorldPicture.IsComplete) return;
        float resolution = PictureSettings.Resolution;
        PictureSettings.Resolution = 0.25f;
        for (; !WorldPicture.IsComplete; Thread.Sleep(1)) Window.Draw();
        PictureSettings.Resolution = resolution;
    }
}
