/*
 * Damages saved data at random and checks that loading copes. One test harms the finished file,
 * where a backup must step in; the other harms a record before it is wrapped in a file, so that
 * the reader of the record itself meets the damage.
 */
using Kr.FileSystem;
using Kr.Persistence;

namespace Game.Tests;

public class SaveFuzzTests : SaveFixture
{
    /// <summary>
    /// The fixed seed repeats the same damage in each run.
    /// </summary>
    private readonly Random random = new(3);

    [Fact]
    public void A_damaged_profile_file_never_costs_the_company()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        foreach (int money in (int[])[1, 2])
        {
            // The second save leaves a backup with 1 beside the profile with 2, so the money tells
            // which was read.
            Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
            Assert.True(KrSerializableObjectManager.SerializeProfile());
        }
        string path = KrProfileManager.GetActiveProfileDataPath();
        byte[] whole = File.ReadAllBytes(path);
        int restored = 0;
        for (int i = 0; i < 400; i++)
        {
            File.WriteAllBytes(path, Damage(whole));
            Logged.Clear();
            // Set back each round, or one restoration would count for the rounds after it.
            KrProfile.autoRestoreDone = false;

            int money = Reload().PlayerMoney;

            Assert.Equal(KrProfile.autoRestoreDone ? 1 : 2, money);
            Assert.Equal(KrProfile.autoRestoreDone, Logged.Exists(text => text.Contains(path)));
            restored += KrProfile.autoRestoreDone ? 1 : 0;
        }
        Assert.InRange(restored, 200, 400);
    }

    /// <summary>Damage that no checksum tells of, as from a program with a fault.</summary>
    [Fact]
    public void A_damaged_record_is_refused_or_read_as_far_as_it_goes()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        byte[] whole = SaveProfileRecordTests.Record("3.0", true);
        int refused = 0;
        for (int i = 0; i < 2000; i++)
        {
            using KrProfileFile file = SaveFiles.Open(Damage(whole), "3.0");
            Logged.Clear();
            long before = GC.GetAllocatedBytesForCurrentThread();
            try { file.ProfileData[0]!.GetData<KrProfile>(); }
            catch (Exception e) when (e is SerializerException or EndOfStreamException) { refused++; }
            // A damaged count must not make the reader reserve memory for it: 1 MiB is the limit
            // for one read.
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
            Assert.InRange(Logged.Count, 0, 20);
        }
        Assert.InRange(refused, 500, 1500);
    }

    private byte[] Damage(byte[] whole)
    {
        byte[] damaged = [.. whole];
        // Stays at least four bytes before the end, so the integer written below fits and a cut
        // removes five bytes or more.
        int at = random.Next(whole.Length - 4);
        switch (random.Next(3))
        {
            case 0: return damaged[..at];
            case 1: damaged[at] ^= (byte)(1 << random.Next(8)); break;
            default: BitConverter.TryWriteBytes(damaged.AsSpan(at), random.Next(int.MinValue, int.MaxValue)); break;
        }
        return damaged;
    }
}
