/*
 * Checks the lamps of a truck: which of them shine, how they react to brake and gear, and whether
 * their switches survive saving. The constructor fills a lamp pool first, then builds a truck
 * whose lights component has one named place for each kind of lamp. Tests flip switches or write
 * to the machine's data channels, run frames, and ask Shines about a place by its name. A save
 * profile is active throughout, held by the nested fixture.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.VisualFx;

namespace Game.Tests;

public sealed class EffectsLampTests : MachinesFixture
{
    // Made before the world, so that the world's own managers take its place.
    private readonly Company company = new();
    private readonly KrVehicle truck;
    private readonly KrLightsWrapperComponent lamps;

    public EffectsLampTests()
    {
        // One template fills all three entries, so lamps from any of them look alike to Shines.
        // The pool is initialised before the truck that draws on it is built.
        new SceneObject("lamps").Add<KrQuellumPool>(static pool =>
        {
            var lamp = new Template("lamp", static () => new SceneObject("lamp").Add<Lamp>().Object);
            pool.templates = [lamp, lamp, lamp];
        }).Init();
        truck = Truck(static (_, chassis) => Add<KrLightsWrapperComponent>(chassis, "lamps", KrMachineState.Active, part =>
        {
            part.headlightPosition = [new("head", chassis)];
            part.brakeLightPosition = [new("brake", chassis)];
            part.indicatorLeftPosition = [new("left", chassis)];
            part.rotatingLightPosition = [new("beacon", chassis)];
        }));
        lamps = truck.LightsWrapper!;
    }

    private sealed class Company : SaveFixture
    {
        public Company() => KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
    }

    /// <summary>
    /// Taken down in the reverse order of construction: field initialisers run before the base
    /// constructor, so the profile is older than the world and goes last.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        company.Dispose();
    }

    /// <summary>
    /// A place without a lamp counts as dark, just like one whose lamp is switched off.
    /// </summary>
    private bool Shines(string place) =>
        lamps.Transform.Parent!.Object.FindChild(place)!.GetInChildren<Lamp>() is { IsActiveAndEnabled: true };

    /// <summary>
    /// No lights give 1 and not 0, and a combination of flags gives a single number.
    /// </summary>
    [Theory]
    [InlineData(KrVehicleLights.None, 1)]
    [InlineData(KrVehicleLights.MainLights | KrVehicleLights.BrakeLights | KrVehicleLights.BackupLights, 30)]
    [InlineData(KrVehicleLights.IndicatorRight, 17)]
    [InlineData(KrVehicleLights.RotatingLight | KrVehicleLights.Special1, 437)]
    public void Lamp_glass_learns_its_groups_by_their_numbers(KrVehicleLights lights, int number) =>
        Assert.Equal(number, KrVehicleLightsImplementation.CalculateLightInput(lights));

    [Fact]
    public void Lamps_shine_only_on_a_machine_in_use()
    {
        // Switched before anybody drives: the lamp stays dark, but the switch is remembered and
        // takes effect once the truck is in use.
        lamps.ToggleHeadLights();
        Assert.False(Shines("head"));
        Drive(truck);
        Assert.True(Shines("head"));
        lamps.ToggleRotatingLights();
        Assert.True(Shines("beacon"));
        truck.DeactivateMachine();
        // Inactive lamps are searched too, so this shows that they have left the truck and are not
        // merely dark.
        Assert.Null(lamps.Transform.Parent!.Object.GetInChildren<Lamp>(includeInactive: true));
    }

    [Fact]
    public void Brakes_and_reverse_gear_switch_lamps()
    {
        Drive(truck);
        KrVehicleData data = truck.machineController!.data;
        data[KrInputChannel.Brake] = 10000;
        Frames(1);
        Assert.True(Shines("brake"));
        data[KrInputChannel.Brake] = 0;
        data[KrVehicleChannel.Gear] = -1;
        // Reverse gear makes the left indicator blink. Counting starts from dark, so the first
        // lighting up is already a change.
        int changes = 0;
        bool last = false;
        for (int i = 0; i < 100; i++)
        {
            Frames(1);
            if (Shines("left") != last)
            {
                last = !last;
                changes = changes + 1;
            }
        }
        Assert.InRange(changes, 4, 5); // every 0.4 s, and up to a frame each for counting past it
        Assert.True(lamps.LightIsEnabled(KrVehicleLights.BackupLights));
        data[KrVehicleChannel.Gear] = 1;
        Frames(1);
        // One forward gear ends the blinking and the backup light together; the brake lamp went
        // out with its own channel.
        Assert.False(Shines("left") || Shines("brake") || lamps.LightIsEnabled(KrVehicleLights.BackupLights));
    }

    [Fact]
    public void Lights_are_saved()
    {
        lamps.ToggleHeadLights();
        lamps.OnStore();
        // Switches the headlights off again, so that their being on at the end can come from the
        // restore alone.
        lamps.ToggleHeadLights();
        KrProfileManager.ActiveProfile.ProfileVersion = 1;
        lamps.OnRestore();
        Assert.True(lamps.HeadlightsEnabled);
    }
}
