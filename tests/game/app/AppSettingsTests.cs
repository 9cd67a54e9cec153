/*
 * Checks two kinds of settings: those of KrGameSettings, which are saved with a company, and those
 * of KrQualitySettings, which are kept for the device in KrPlayerPrefs. The usual path is to
 * choose a value, overwrite it in memory, load again and compare. Two theories find their cases by
 * reflection, so a new field is tested without being listed here. All these settings are static
 * and shared with other tests, so Dispose and the finally blocks put back what was there before.
 */
using System.Reflection;
using Kr;
using Kr.Engine;
using Kr.Persistence;
using static Kr.KrGameSettings;

namespace Game.Tests;

public sealed class AppSettingsTests : SaveFixture
{
    /// <summary>
    /// The empty with makes a copy, so what a test changes in DataInstance does not reach the
    /// values kept here.
    /// </summary>
    private readonly GameSettingsData before = DataInstance with { };

    public override void Dispose()
    {
        DataInstance = before;
        base.Dispose();
    }

    [Fact]
    public void Options_take_only_what_this_version_knows()
    {
        // Steering must end as Slider, speed as Mph, and the sensitivity of 14 at its limit of 10.
        // The other five assignments must leave what a new GameSettingsData holds. Comparing the
        // whole record also catches a setter that touches a neighbouring option.
        SteeringModel = (KrSteeringModel)7;
        AccelerationModel = (KrAccelerationModel)(-1);
        SpeedModel = (KrSpeedModel)2;
        EconomyDuration = (KrEconomyDuration)3;
        TrafficDensity = (KrTrafficDensity)7;
        InputMode = KrMachineInputMode.Undefined;
        ReminderNotificationShowings = (KrRepetitionSettings)9;
        SteeringSensitivity = 14;
        Assert.Equal(
            new GameSettingsData { steeringModel = KrSteeringModel.Slider, speedModel = KrSpeedModel.Mph, steeringSensitivity = 10 },
            DataInstance);
    }

    /// <summary>All but the volumes, which are set for the device.</summary>
    public static TheoryData<string> Options =>
    [
        .. from option in typeof(GameSettingsData).GetFields()
        where option.Name is not (nameof(GameSettingsData.sfxVolume) or nameof(GameSettingsData.musicVolume))
        select option.Name,
    ];

    /// <summary>Each by itself, because one may switch off another: the wheel ends the leaning of the view.</summary>
    [Theory, MemberData(nameof(Options))]
    public void An_option_comes_back_with_its_company(string name)
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        var chosen = new GameSettingsData();
        FieldInfo option = typeof(GameSettingsData).GetField(name)!;
        // Changes just this option and leaves the rest at their defaults, so a failure points to
        // the one named in the test.
        option.SetValue(chosen, Other(option.GetValue(chosen)!));
        DataInstance = chosen;
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        // Back to the defaults, so that the chosen value can come from nowhere but the saved file.
        DataInstance = new();

        Reload();

        Assert.Equal(chosen, DataInstance);
    }

    /// <summary>
    /// Gives a value of the same type that surely differs: true becomes false, 4 becomes 5, and an
    /// enum takes its first defined member that is not the current one. An option of another type,
    /// such as float, throws until a case is added here.
    /// </summary>
    private static object Other(object value) => value switch
    {
        bool isOn => !isOn,
        int number => number + 1,
        Enum choice => Enum.GetValues(choice.GetType()).Cast<object>().First(other => !other.Equals(choice)),
        _ => throw new NotSupportedException($"Say here what another {value.GetType().Name} is."),
    };

    /// <summary>
    /// Finds the static fields of type DeviceSetting that are not public. One declared public would
    /// not be tested.
    /// </summary>
    public static TheoryData<string> DeviceSettings =>
    [
        .. from setting in typeof(KrQualitySettings).GetFields(BindingFlags.Static | BindingFlags.NonPublic)
        where setting.FieldType == typeof(DeviceSetting)
        select setting.Name,
    ];

    [Theory, MemberData(nameof(DeviceSettings))]
    public void A_setting_of_the_computer_is_there_at_the_next_start(string name)
    {
        FieldInfo field = typeof(KrQualitySettings).GetField(name, BindingFlags.Static | BindingFlags.NonPublic)!;
        var setting = (DeviceSetting)field.GetValue(null)!;
        PictureLevel? level = PictureSettings.Level;
        // Takes 0 if the setting is at 1, and otherwise 1, so the chosen value differs from the
        // present one.
        int before = setting.Value, chosen = before == 1 ? 0 : 1;
        try
        {
            // Choose keeps the number for the next start, while setting Value changes just the
            // running program. With the old value back in memory, the last assertion holds only if
            // LoadSettings finds the chosen one in the store.
            setting.Choose(chosen);
            setting.Value = before;
            KrQualitySettings.LoadSettings();
            KrQualitySettings.ApplySettings();
            Assert.Equal(chosen, setting.Value);
        }
        finally
        {
            setting.Choose(before);
            KrPlayerPrefs.DeleteAll();
            KrQualitySettings.LoadDefault();
            // The level is null if none had been applied before; then there is nothing to put
            // back.
            if (level is { } picture) PictureSettings.Apply(picture);
        }
    }

    [Fact]
    public void The_first_picture_comes_back_for_good()
    {
        PictureLevel? before = PictureSettings.Level;
        try
        {
            KrQualitySettings.Shadow = false;
            KrQualitySettings.Bloom = false;
            // The reset must also forget the two stored choices. If it changed only the memory,
            // LoadSettings would switch both effects off again.
            KrQualitySettings.LoadDefault();
            KrQualitySettings.ApplySettings();
            KrQualitySettings.LoadSettings(); // as at the next start
            Assert.True(KrQualitySettings.Shadow && KrQualitySettings.Bloom);

            KrQualitySettings.MakeOwnPicture();
            KrQualitySettings.MSAAQuality = KrQualitySettings.KrGraphicSettingsOrOff.Off;
            Assert.Equal(0, PictureSettings.EdgeSamples);

            // A weak device begins without the dear effects; its owner can still have them.
            KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.Low);
            Assert.Equal((0, 0, true), (PictureSettings.EdgeSamples, PictureSettings.AmbientOcclusion, PictureSettings.HalvesTextures));
            KrQualitySettings.SSAOQuality = KrQualitySettings.KrGraphicSettingsOrOff.High;
            Assert.Equal(3, PictureSettings.AmbientOcclusion);

            // Zero is the player's own choice of distance and gives 1000 at the next start.
            // Choosing the Medium level afterwards must replace that stored choice, which the 750
            // after another start shows.
            KrQualitySettings.farClipPlane.Choose(0);
            StartAnew();
            Assert.Equal(1000, KrQualitySettings.FarClipPlaneValue);
            KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.Medium);
            StartAnew();
            Assert.Equal(750, KrQualitySettings.FarClipPlaneValue);

            // A level takes back single choices too: three effects that were switched off and a
            // low resolution must all return with High.
            KrQualitySettings.Shadow = KrQualitySettings.FXAA = KrQualitySettings.Bloom = false;
            KrQualitySettings.ScreenResolution = KrQualitySettings.KrResolutionSettings.Low;
            KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.High);
            Assert.True(KrQualitySettings.Shadow && KrQualitySettings.FXAA && KrQualitySettings.Bloom);
            Assert.Equal(KrQualitySettings.KrResolutionSettings.Ultra, KrQualitySettings.ScreenResolution);
        }
        finally
        {
            KrPlayerPrefs.DeleteAll();
            KrQualitySettings.LoadDefault();
            if (before is { } level) PictureSettings.Apply(level);
        }
    }

    [Fact]
    public void Who_resets_the_picture_gets_what_suits_the_card_and_whole_light_maps()
    {
        PictureLevel? before = PictureSettings.Level;
        // The light maps belong to this system, so it has to exist and run for some frames before
        // their width can be read.
        new SceneObject("fx").Add<Kr.VisualFx.KrVisualFxSystem>(static fx => fx.dayTimeCurve = Curve.Linear(0, 0, 1, 1));
        Frames(20);
        try
        {
            KrQualitySettings.MakeOwnPicture();
            // The Low level halves textures. After the reset the light maps must have their full
            // width again, which is why the array is compared with the resolution the system
            // states.
            KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.Low);
            KrQualitySettings.LoadDefault();
            KrQualitySettings.ApplySettings();
            Assert.Equal(Kr.VisualFx.KrVisualFxSystem.LightmapRuntimeResolution,
                Kr.VisualFx.KrVisualFxSystem.lightMapArray.lightMapTextureArray!.Width);

            KrAutoQuality.OnServerResponse("1"); // the player has no wishes of his own any more
            Assert.Equal(KrQualitySettings.KrGraphicSettings.Medium, KrQualitySettings.CurrentSettings);
        }
        finally
        {
            // Takes back the answer given above, which would otherwise stay for later tests.
            KrAutoQuality.OnServerResponse("0");
            KrPlayerPrefs.DeleteAll();
            KrQualitySettings.LoadDefault();
            if (before is { } level) PictureSettings.Apply(level);
        }
    }

    /// <summary>Built-in graphics began with more than a fast card, and had it again one start after "Reset".</summary>
    [Fact]
    public void A_slower_card_never_begins_with_dearer_effects_and_has_the_same_after_a_reset()
    {
        PictureLevel? before = PictureSettings.Level;
        try
        {
            (int, int, int, int) faster = default;
            // GetValues goes through the enum by rising number, and each card is compared with the
            // one before it. Because higher numbers are cheaper, no number may fall: (1, 0, 2, 1)
            // may follow (0, 0, 1, 1), but not the other way round. The first card is compared
            // with four zeros.
            foreach (KrQualitySettings.KrGraphicSettings card in Enum.GetValues<KrQualitySettings.KrGraphicSettings>())
            {
                KrQualitySettings.SetDefaultQualitySetting(card); // the first start
                var first = Effects();
                Assert.True(first.Item1 >= faster.Item1 && first.Item2 >= faster.Item2 && first.Item3 >= faster.Item3
                    && first.Item4 >= faster.Item4, $"{card}: {first} after {faster}");
                faster = first;

                KrQualitySettings.MakeOwnPicture();
                // Moves away from the defaults of the card first, so that the reset has something
                // to undo.
                KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.High);
                KrQualitySettings.LoadDefault();
                KrQualitySettings.ApplySettings();
                Assert.Equal(first, Effects());
                // Loading comes before the default for the card, and together they must change
                // nothing: anything the reset left in the store would show here.
                KrQualitySettings.LoadSettings(); // the next start
                KrQualitySettings.SetDefaultQualitySetting(card);
                Assert.Equal(first, Effects());
            }
        }
        finally
        {
            // The loop ends with the last card of the enum, so the default goes back to High
            // before the stored values are cleared.
            KrQualitySettings.SetDefaultQualitySetting(KrQualitySettings.KrGraphicSettings.High);
            KrPlayerPrefs.DeleteAll();
            KrQualitySettings.LoadDefault();
            if (before is { } level) PictureSettings.Apply(level);
        }

        // Higher numbers are cheaper.
        static (int, int, int, int) Effects() => ((int)KrQualitySettings.ShadowResolution, (int)KrQualitySettings.MSAAQuality,
            (int)KrQualitySettings.SSAOQuality, (int)KrQualitySettings.GodRayQuality);
    }

    /// <summary>
    /// Imitates a new start. The distance is first set to another value, in memory alone, so that a
    /// test passes only if LoadSettings and ApplySettings really bring back the stored one.
    /// </summary>
    private static void StartAnew()
    {
        KrQualitySettings.FarClipPlane = 2;
        KrQualitySettings.LoadSettings();
        KrQualitySettings.ApplySettings();
    }

    [Fact]
    public void Device_settings_outlive_the_program_and_wait_for_whoever_carries_them_out()
    {
        PictureLevel? before = PictureSettings.Level;
        try
        {
            // There is no sound yet: the volume is kept, and tried again later.
            KrQualitySettings.MusicVolume = 3;
            KrQualitySettings.UIScaleFactor = 4;
            KrQualitySettings.CurrentSettings = KrQualitySettings.KrGraphicSettings.Low;
            KrQualitySettings.LoadDefault();
            Assert.Equal(0, KrQualitySettings.UIScaleFactor);
            // Written straight into the store, because the scale has just been reset to 0: the 4
            // expected below can come only from loading.
            KrPlayerPrefs.SetInt("Dorvex_UIScaling", 4);

            KrQualitySettings.LoadSettings();
            KrQualitySettings.ApplySettings();
            Assert.Equal((3, 4, KrQualitySettings.KrGraphicSettings.Low),
                (KrQualitySettings.MusicVolume, KrQualitySettings.UIScaleFactor, KrQualitySettings.CurrentSettings));
            // These three values were never set here; they follow from the Low level once it is
            // loaded and applied.
            Assert.Equal((500f, 2.7f, false),
                (KrQualitySettings.FarClipPlaneValue, KrQualitySettings.FogMultiplier, KrQualitySettings.NpcVehicles));
        }
        finally
        {
            KrPlayerPrefs.DeleteAll();
            KrQualitySettings.LoadDefault();
            KrQualitySettings.MusicVolume = 5;
            if (before is { } level) PictureSettings.Apply(level);
        }
    }
}
