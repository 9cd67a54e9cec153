using Kr.Content.Kit;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Fleet;

/// <summary>Gives a main body its tracks.</summary>
internal static class Tracks
{
    /// <summary>Four wheels a side carry the whole machine; the foremost and the hindmost stand `reach` metres from the middle.</summary>
    public static KrTrackController AddTracks(this SceneObject main, float tonnes, float halfGauge, float radius, float reach)
    {
        float load = tonnes * 9.81f / 8;
        KrAxle Pair(float share) => KrAxle.Create(main, new(halfGauge, radius, reach * share), radius, load, sag: 0.03f, travel: 0.1f);
        KrAxle[] pairs = [Pair(1), Pair(1 / 3f), Pair(-1 / 3f), Pair(-1)];
        main.Add<KrTrackInput>(input => (input.machineState, input.componentOrder) = (KrMachineState.Drive, 20));
        return main.Add<KrTrackController>(c =>
        {
            (c.machineState, c.componentOrder) = (KrMachineState.Drive, 0);
            (c.hydraulicConvertFactor, c.maxAngularVelocitySqrMag) = (40, 0.3f);
            (c.LeftTrack0, c.LeftTrack1, c.LeftTrack2, c.LeftTrack3) = (pairs[0].left, pairs[1].left, pairs[2].left, pairs[3].left);
            (c.RightTrack0, c.RightTrack1, c.RightTrack2, c.RightTrack3) = (pairs[0].right, pairs[1].right, pairs[2].right, pairs[3].right);
        });
    }
}
