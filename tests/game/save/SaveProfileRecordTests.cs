/*
 * Pins the binary form of the profile byte by byte. Record builds both sides of the comparison:
 * what a given version wrote, and what is written after loading that. The version test puts the
 * first into slot 1, loads it, compares the loaded profile with the second and then saves it. A
 * field that is added, moved or retyped must be changed in Record and in the list for the new
 * profile alike.
 */
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Persistence;

namespace Game.Tests;

public class SaveProfileRecordTests : SaveFixture
{
    [Fact]
    public void A_new_profile_keeps_its_form()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot02);
        Profile.profileName = "";
        // The values are passed as objects, so the type of a literal is part of the form: 0, 0f,
        // 0u and 0ul are not interchangeable. The empty profile name comes out as "Profile Slot
        // 2", after the active slot.
        byte[] expected = SaveBytes.Of(
            "0.1.0.001", "Profile Slot 2", "Tarrow.", new Color32(1, 1, 1, 1), 2, false, 1, 0,
            50000, 0, 0, 0, 0.35f, -1, 0f, 1.234f, 0, 0f, 0u, 3600f, 0f, 1, 1, false, false, false, false, false, false, 0, 0, 0,
            5, 1, 0, 0, 0, 2, 0, 3, 0, 4, 0, 0, 0, false, 0, 0f, 0ul,
            0f, 0, 0, 50000, 50000, 0, 0u, 0u, 0u, 0u, 0u, 0u, 0u, 0u, 0, 0, 0, 0, 0, 0, 0, 0,
            0, 0, 0, 5, 10, 5, 1, true, 3, false, 0, false, true, 2, false, 0);

        Assert.Equal(expected, KrBuiltinTypeSerializer.Write(Profile));
    }

    /// <summary>
    /// The list holds every limit that Record passes to After, and a later version before the next
    /// limit. So both the last version without a field and one with it are read.
    /// </summary>
    [Theory]
    [InlineData("0.1")]
    [InlineData("0.2")]
    [InlineData("0.4")]
    [InlineData("0.5")]
    [InlineData("0.6")]
    [InlineData("0.8")]
    [InlineData("0.9")]
    [InlineData("1.1")]
    [InlineData("1.2")]
    [InlineData("1.3")]
    [InlineData("1.5")]
    [InlineData("1.7")]
    [InlineData("2.1")]
    [InlineData("2.2")]
    [InlineData("2.3")]
    [InlineData("2.5")]
    [InlineData("2.7")]
    [InlineData("2.8")]
    [InlineData("2.9")]
    [InlineData("3.0")]
    [InlineData("3.1")]
    [InlineData("3.2")]
    public void Profiles_of_all_versions_load(string version)
    {
        File.WriteAllBytes(KrProfileManager.GetActiveProfileDataPath(KrProfileSlot.Slot01),
            SaveFiles.Bytes(Record(version, false), version));

        KrProfile read = Reload();

        Assert.DoesNotContain(Logged, text => text.Contains("Broken"));
        Assert.Equal(float.Parse(version), read.ProfileVersion);
        // The economy gets the cycle of the loaded profile before the comparison, so that both
        // agree on length, time and count.
        KrEconomyManager.Instance.StartFirstCycle(
            read.PlayerEcoCycleDuration, read.PlayerNewEcoCycleDuration, read.PlayerEcoCycleTime, read.PlayerEcoCycleCount);
        Assert.Equal(Record(version, true), KrBuiltinTypeSerializer.Write(read));
        // Saving lifts the loaded profile itself to the present version, which the last assertion
        // reads from the same object.
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        Assert.DoesNotContain("Saved and loaded Profile mismatch!", Logged);
        Assert.Equal(SaveFiles.Version, read.ProfileVersion);
    }

    /// <summary>
    /// The record as a version of the game wrote it, or as the present one writes it after loading that: with defaults for what was not
    /// there.
    /// </summary>
    internal static byte[] Record(string version, bool written)
    {
        float v = float.Parse(version);
        // Gives the fields to versions later than the last one that lacked them. An older version
        // gives nothing when it is the input and the defaults when it is the expected output. For
        // After(2.7f, [7], [0]), version 2.8 has 7 on both sides, while 2.7 has no bytes going in
        // and 0 coming out.
        byte[] After(float last, object[] fields, object[] defaults) => SaveBytes.Of(v > last ? fields : written ? defaults : []);
        // The order is the order in the file. Version 0.1 has one more string in front, which is
        // read past and not written again.
        return
        [
            .. v == 0.1f && !written ? SaveBytes.Of("dropped") : [],
            .. SaveBytes.Of("0.1.0.001", "Ana", "Müller Bau", new Color32(1, 2, 3, 4), 1, true, 4),
            .. After(2.7f, [7], [0]),
            .. SaveBytes.Of(1000, 350, 2, 1, 0.5f, 3, 12f, 99f, 2, 1, 15, 600f, 4u),
            .. After(1.1f, [5400f, 2700f], [3600f, 0f]),
            .. SaveBytes.Of(2),
            .. After(0.1f, [3], [1]),
            .. SaveBytes.Of(true, false, true, false, true, false, 0, 2),
            .. After(1.2f, [55], [0]),
            .. SaveBytes.Of(5, 1, 2, 0, 0, 2, 1, 3, 0, 4, 0, 6, 0, true, "I", 120f, 480f),
            .. After(2.2f, [3, 0.25f, 300ul], [0, 0f, 0ul]),
            .. SaveBytes.Of(3600f, 70000, 20000, 90000, 500, 1, 1u, 1u, 1u, 1u, 1u, 0u, 0u, 0u, 2, 800),
            .. SaveBytes.Of(1, 14, 1500f, 60f, new DateTime(2026, 1, 2).Ticks, 700f, 30f, 9, 8, 7),
            .. After(1.5f, [true], [false]),
            .. After(2.9f, [0.5f], [1f]),
            .. SaveBytes.Of(1, "House", 1u, 1u, 100f, 100f, 100f, 1, "Pit", 1u, 0u, 40f, 40f, 40f, 0u, 1, "Dig", 1u, 0u, 20f, 20f, 20f, 0u),
            .. After(2.9f, [1, "Pit", 300], [0]),
            .. After(3.0f, [1, "Pit"], [0]),
            .. After(3.1f, [true], [false]),
            .. After(0.4f, [1, "House"], [0]),
            .. After(0.5f, [1, 14], [0]),
            .. After(2.1f, [1, 1, 1, "Hero"], [0, 0]),
            .. SaveBytes.Of(1, 0, 0, 7, 10, 5, 0, true, 3, false, 0, false, true),
            .. After(0.8f, [1], [2]),
            .. After(1.7f, [true], [false]),
            .. After(2.5f, [1], [0]),
        ];
    }
}
