using System.Diagnostics;
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.TrafficSystem;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// An hour in Alder Vale with full streets, in which every kind of weather comes over and two days pass. Every ten minutes it is counted
/// what is there: memory, components and sounds must not become more and more.
/// </summary>
public sealed class LivesForAnHour : Journey
{
    private const int TenMinutes = 600, Counts = 6;

    /// <summary>Metres per second at which the player's machine is carried along the roads.</summary>
    private const float Pace = 9;

    /// <summary>Shares by which memory and components may differ between the twentieth minute and the last.</summary>
    private const float Slack = 0.04f;

    /// <summary>Seconds for each kind of weather.</summary>
    private const int Spell = 90;

    private readonly record struct Census(double Heap, int Components, int Sources, int Playing);

    private List<Vector3> route = [];
    private float along;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override bool IsSeen => false;

    protected override void Play()
    {
        SoundRecording? sound = null;
        TakeTheSeat();
        HearTheFirstMission();
        KrQualitySettings.ChangeQuality(KrQualitySettings.KrGraphicSettings.High);
        KrMachine machine = KrMachineManager.CurrentMachine!;
        machine.ActivateFreezeState(true);
        Census early = default;
        Census last = default;
        for (int count = 1; count <= Counts; count++)
        {
            for (int second = 0; second < TenMinutes; second++)
            {
                if (second % Spell == 0) LetWeatherCome(count * TenMinutes + second);
                if (second % 60 == 0)
                {
                    sound?.Dispose();
                    sound = new SoundRecording(); // without loudspeakers or a recording there are no sounds; it keeps what it hears
                }
                for (int i = 0; i < 60; i++)
                {
                    Carry(machine);
                    Step();
                }
            }
            sound!.Dispose();
            sound = null;
            last = Count();
            if (count == 2) early = last;
            Console.WriteLine($"{count * 10} min: heap {last.Heap:0.0} MB, process {Process.GetCurrentProcess().WorkingSet64 >> 20} MB, "
                + $"{last.Components} components, {last.Sources} sound sources, {last.Playing} playing, "
                + $"{KrTrafficSystemManager.Instance.Vehicles.Count} cars, {KrAgentManager.ActiveSpawner?.GetAgentCount()} people");
        }
        Check(last.Heap < early.Heap * (1 + Slack), "the memory levels off");
        Check(last.Components < early.Components * (1 + Slack), "the components level off");
        Check(last.Sources < early.Sources * (1 + Slack) + 8, "the sound sources level off");
    }

    private static void LetWeatherCome(int second)
    {
        KrVisualFxSystem fx = KrVisualFxSystem.Instance;
        fx.StartAtmosphereSequence(second / Spell % fx.atmosphereSequences.Length, 0.2f);
        fx.SetDaytime(second / 1800f % 1, instant: true);
    }

    /// <summary>Round and round through town and fields, so that the same tiles come again.</summary>
    private void Carry(KrMachine machine)
    {
        if (route.Count == 0)
        {
            Layout layout = Layout.Shared;
            Vector2 home = layout["HomebaseEVO1"].At(0, 5);
            Vector2 town = new(-395, -393);
            Vector2 fields = new(-760, -820);
            route = [.. layout.Network.Route(home, town), .. layout.Network.Route(town, fields), .. layout.Network.Route(fields, home)];
        }
        along = (along + Pace * FrameLength) % ((route.Count - 4) * RoadDriver.Spacing);
        int index = (int)(along / RoadDriver.Spacing);
        Vector3 ahead = route[index + 3] - route[index];
        if (ahead.LengthSquared() < 0.01f) return;
        Vector3 here = Vector3.Lerp(route[index], route[index + 1], along / RoadDriver.Spacing - index);
        machine.MainTransform!.SetPose(here + new Vector3(0, 0.3f, 0), Turn.Look(ahead));
    }

    private static Census Count() => new(MeasureMemory(), Scenes.FindAll<Component>(includeInactive: true).Count,
        Scenes.FindAll<SoundSource>(includeInactive: true).Count, SoundMixer.PlayingCount);
}
