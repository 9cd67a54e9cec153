using Kr;
using Kr.Engine;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>A program that saves the same game again and again until it is killed.</summary>
internal static class SaveUntilKilled
{
    public const int Cells = 3;

    /// <summary>
    /// Expects the folder of saved games. Prints the number of each save when it is done; money and ground tell the same number.
    /// </summary>
    private static int Main(string[] args)
    {
        Folders.Persistent = args[0];
        IdleManager.Add<KrEconomyManager>();
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfile profile = KrProfileManager.ActiveProfile;
        for (int number = profile.newProfile ? 1 : profile.PlayerMoney + 1; ; number++)
        {
            profile.AdjustPlayerMoney(number - profile.PlayerMoney);
            for (int cell = 0; cell < Cells; cell++)
                KrProfileManager.ActiveFiles!.Write($"gr_{cell}_0.td", stream => stream.Write(BitConverter.GetBytes(number)));
            if (!KrSerializableObjectManager.SerializeProfile()) return 1;
            Console.WriteLine(number);
        }
    }
}
