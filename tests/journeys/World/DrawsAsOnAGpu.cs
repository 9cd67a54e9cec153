using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// The game as players with a GPU see it: all other journeys leave out what takes the processor too long.
/// After a leap of the sun there is a sky at once. It is a coarse one, and turns into the sharp one without a change of light.
/// </summary>
public sealed class DrawsAsOnAGpu : Journey
{
    /// <summary>A point beside the player's machine, as the machine sees it.</summary>
    private static readonly Vector3 beside = new(0, 4.2f, 1);

    public override (int Width, int Height) WindowSize => (640, 360);

    protected override void Begin()
    {
        PictureSettings.AssumesGpu = true;
        PictureSettings.Apply(PictureLevel.Medium);
        base.Begin();
    }

    protected override void Play()
    {
        AwaitCompanies();
        DrawCoarsely(until: () => WorldPicture.HasAllShaders); // the loading screen waits for them, and journeys don't draw it
        TakeTheSeat();
        Check(PictureSettings.Level > PictureLevel.Low && PictureSettings.ShaderDetail > 1, "the game begins with a good picture");
        PictureSettings.SkySize = 1152; // small, but painted like the full one, which takes minutes here

        JumpTo(0.765f, "dusk");
        JumpTo(0.4f, "morning");
        Vector3 first = MeanColor();
        WaitForSharpSky();
        Picture("morning, sharp");
        Check(Vector3.Distance(first, MeanColor()) < 0.02f, $"the light stays as it is, {first} and then {MeanColor()}");
    }

    /// <summary>Lets the sun leap, and shows what is seen at once.</summary>
    private void JumpTo(float hour, string name)
    {
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        Pass(0.5f);
        Aim(beside);
        DrawCoarsely(until: () => WorldPicture.HasAllParts);
        Window.Draw();
        Check(!WorldPicture.IsComplete, "the sharp sky is painted bit by bit");
        GameWindow.Save(Window.Capture(), PathOf(name));
    }

    private void WaitForSharpSky()
    {
        Aim(new(-11, 100, 13)); // nothing but sky is quickly drawn
        PictureSettings.Shadows = false;
        DrawCoarsely(until: () => WorldPicture.IsComplete);
        PictureSettings.Shadows = true;
        Aim(beside);
    }

    /// <summary>Looks from in front of the player's machine at a point in its own space.</summary>
    private static void Aim(Vector3 target)
    {
        Transform eye = Camera.Main!.Transform, machine = KrMachineManager.CurrentMachine!.MainTransform!;
        eye.Position = machine.ToWorldPoint(new(-11, 3.4f, 12));
        eye.LookAt(machine.ToWorldPoint(target));
    }

    private void DrawCoarsely(Func<bool> until)
    {
        float resolution = PictureSettings.Resolution;
        PictureSettings.Resolution = 0.25f;
        do Window.Draw();
        while (!until());
        PictureSettings.Resolution = resolution;
    }

    /// <summary>Of the whole window, from 0 to 1.</summary>
    private Vector3 MeanColor()
    {
        ReadOnlySpan<byte> pixels = Window.Capture().Pixels;
        var sum = new Vector3();
        for (int i = 0; i < pixels.Length; i += 4) sum += new Vector3(pixels[i], pixels[i + 1], pixels[i + 2]);
        return sum / (255 * pixels.Length / 4);
    }
}
