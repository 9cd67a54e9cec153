/*
 * Starts a second process that saves without pause, kills it at a random moment and loads what it
 * left. Each save has a number, which is found again as the player's money and at the start of
 * each ground file, so a mixture of two saves would show.
 */
using System.Diagnostics;
using Kr.Engine;
using Kr.Persistence;

namespace Game.Tests;

public class SaveKillTests : SaveFixture
{
    /// <summary>However a save is cut off, the last whole one is there, and profile and ground are of the same moment.</summary>
    [Fact]
    public void A_company_survives_being_killed_in_the_middle_of_a_save()
    {
        var random = new Random(5);
        int interrupted = 0;
        for (int round = 0; round < 12; round++)
        {
            int lastDone = SaveAndKill(random.Next(30));
            // Files left in this folder tell that the kill hit a save under way; the last
            // assertion needs one such round.
            interrupted += Directory.GetFiles(KrProfileManager.GetProfilePath(KrProfileSlot.Slot01) + "next").Length > 0 ? 1 : 0;

            int money = Reload().PlayerMoney;

            // One more save may have been finished before its number was printed.
            Assert.InRange(money, lastDone, lastDone + 1);
            Assert.False(KrProfile.autoRestoreDone);
            for (int cell = 0; cell < SaveUntilKilled.Cells; cell++)
            {
                using var ground = new BinaryReader(KrProfileManager.ActiveFiles!.OpenRead($"gr_{cell}_0.td")!);
                Assert.Equal(money, ground.ReadInt32());
            }
        }
        Assert.True(interrupted > 0);
    }

    /// <summary>Returns the number of the last save that was done.</summary>
    private static int SaveAndKill(int milliseconds)
    {
        string program = typeof(SaveUntilKilled).Assembly.Location;
        var start = new ProcessStartInfo("dotnet", [program, Folders.Persistent]) { RedirectStandardOutput = true };
        using Process child = Process.Start(start)!;
        // Waits for the first finished save, so the delay does not run out while the runtime
        // starts.
        string first = child.StandardOutput.ReadLine()!;
        Thread.Sleep(milliseconds);
        child.Kill();
        string[] more = child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return int.Parse(more.Length > 0 ? more[^1] : first);
    }
}
