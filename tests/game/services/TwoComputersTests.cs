using System.Security.Cryptography;
using Kr;
using Kr.Engine;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>
/// Two computers found, play, delete and synchronise companies in the same slot, in any order, with clocks a year apart. Programs that
/// synchronise folders put older copies back or leave them beside newer ones. A new computer takes the place of one, and the player signs
/// in late. He answers as he likes.
/// </summary>
public sealed class TwoComputersTests : CloudFixture
{
    private const int Stories = 15, Steps = 14;

    /// <summary>Computers on which the player has signed in.</summary>
    private readonly HashSet<string> signedIn = [];

    /// <summary>Steps of companies that the player has deleted, and of those that he has not chosen.</summary>
    private readonly HashSet<string> deleted = [], notChosen = [];

    /// <summary>Steps in which a company was played.</summary>
    private readonly HashSet<string> played = [];

    private readonly List<byte[]> olderCopies = [];

    /// <summary>For whoever has to find out how a company got lost.</summary>
    private readonly List<string> story = [];

    private Random random = new();

    private string CloudFile => Path.Combine(Cloud, "Slot01.savegame");

    [Fact]
    public void No_company_is_lost_without_an_answer()
    {
        for (int number = 0; number < Stories; number++)
        {
            random = new Random(number);
            BeginAnew();
            for (int step = 1; step <= Steps; step++)
            {
                Do(step);
                string lost = string.Join(' ', played.Where(IsLost));
                Assert.True(lost.Length == 0, $"Story {number} has lost {lost}: {string.Join(", ", story)}");
            }
        }
    }

    private void BeginAnew()
    {
        signedIn.Clear();
        deleted.Clear();
        notChosen.Clear();
        played.Clear();
        olderCopies.Clear();
        story.Clear();
        foreach (string folder in (string[])[Here, There, Cloud]) Empty(folder);
        Start(There);
        Start(Here);
    }

    private void Do(int step)
    {
        string computer = random.Next(2) == 0 ? Here : There;
        story.Add($"{step} {(computer == Here ? "here" : "there")}");
        if (random.Next(3) == 0) signedIn.Add(computer);
        Start(computer);
        int what = random.Next(10);
        if (what == 0) DeleteIt();
        else if (what == 1) BuyANewComputer();
        else if (what < 3) PutBackAnOlderCopy();
        else if (what < 6) Fetch();
        else GoOn(step);
    }

    private void Start(string computer)
    {
        KrGameServices.SignOut();
        Move(computer);
        if (signedIn.Contains(computer)) SignIn();
    }

    private void GoOn(int step)
    {
        story.Add("plays");
        played.Add($"{step}");
        bool usesCloud = random.Next(6) > 0;
        if (!usesCloud) story.Add("here only");
        Play(step, usesCloud: usesCloud);
        if (Folders.Persistent == There) PutClockAhead();
        if (!KrGameServices.Authenticated || !usesCloud) return;
        Windows.Clear();
        if (Upload()) olderCopies.Add(File.ReadAllBytes(CloudFile));
        else
        {
            Await(() => Asked is not null);
            AwaitSync();
            Choose();
        }
    }

    private void Fetch()
    {
        if (!KrGameServices.Authenticated) return;
        story.Add("fetches");
        string before = Look().Done;
        Synchronise();
        if (Asked is { } question && KrProfileManager.AllProfilesNew)
        {
            Windows.Clear();
            (random.Next(2) == 0 ? question.actionAccept : question.actionCancel)!();
            AwaitSync();
        }
        string after = Look().Done;
        Assert.True(IsBegun(before, after) || SetAside.Any(game => IsBegun(before, game)),
            $"{before} has become {after}: {string.Join(", ", story)}");
        Choose();
    }

    /// <summary>Else the first has given way by an answer on the other computer, and has to lie aside.</summary>
    private static bool IsBegun(string before, string after) => (after + ' ').StartsWith(before + ' ');

    private void Choose()
    {
        for (; Asked is not null; AwaitSync())
        {
            int answer = random.Next(6);
            if (answer == 0)
            {
                story.Add("decides later");
                DecideLater();
                return;
            }
            if (answer == 1 && Asked!.textAccept.Length > 0)
            {
                story.Add("keeps both");
                KeepBoth();
                continue;
            }
            string[] games = [Look().Done, .. DoneIn(Cloud)];
            bool takesOther = answer % 2 == 0;
            story.Add(takesOther ? "takes the other" : "keeps his own");
            Answer(takesOther);
            string[] chosen = Look().Done.Split(' ');
            notChosen.UnionWith(games.SelectMany(static game => game.Split(' ')).Except(chosen));
        }
    }

    private void DeleteIt()
    {
        story.Add("deletes");
        deleted.UnionWith(Look().Done.Split(' '));
        if (KrGameServices.Authenticated) Delete();
        else KrProfileManager.DeleteProfile(KrProfileSlot.Slot01);
    }

    private void BuyANewComputer()
    {
        story.Add("is new");
        string computer = Folders.Persistent;
        string[] done = DoneOn(computer);
        signedIn.Remove(computer);
        Empty(computer);
        Start(computer);
        NoteGone(done); // what has never left the old one
    }

    private void PutBackAnOlderCopy()
    {
        if (olderCopies.Count == 0) return;
        bool isBeside = random.Next(2) == 0;
        story.Add($"an older copy turns up {(isBeside ? "beside" : "instead")}");
        string[] before = DoneIn(Cloud);
        File.WriteAllBytes(isBeside ? Path.Combine(Cloud, "Slot01 (2).savegame") : CloudFile, olderCopies[random.Next(olderCopies.Count)]);
        NoteGone(before); // what only the cloud had
    }

    /// <summary>Something else than the game has destroyed these games. Whatever no other game holds is gone.</summary>
    private void NoteGone(string[] games)
    {
        string[] left = [.. DoneIn(Cloud), .. DoneOn(Here), .. DoneOn(There)];
        deleted.UnionWith(games.SelectMany(static game => game.Split(' ')).Where(step => !Holds(left, step)));
    }

    /// <summary>What was played is in a company that goes on somewhere, or the player has given it up, and it lies aside.</summary>
    private bool IsLost(string step)
    {
        string[] alive = [.. DoneIn(Cloud), .. DoneOn(Here), .. DoneOn(There)];
        return !Holds(alive, step) && !deleted.Contains(step) && !(notChosen.Contains(step) && Holds(SetAside, step));
    }

    private static bool Holds(string[] games, string step) => games.Any(game => game.Split(' ').Contains(step));

    /// <summary>In all places, as a company may have moved to another one to stay.</summary>
    private static string[] DoneOn(string computer) =>
    [
        .. from place in (string[])["01", "02", "03"]
        let ground = Path.Combine(computer, "Profiles", place, Ground)
        where File.Exists(ground)
        select File.ReadAllText(ground),
    ];

    private static void PutClockAhead()
    {
        const int TimeInHeader = 26, IdBytes = 8;
        string slot = KrProfileManager.GetProfilePath(KrProfileSlot.Slot01), notes = slot + CompanyHistory.FileName;
        byte[] profile = File.ReadAllBytes(slot + "Data01.krp");
        BitConverter.GetBytes(DateTime.Now.AddYears(1).Ticks).CopyTo(profile, TimeInHeader);
        File.WriteAllBytes(slot + "Data01.krp", profile);
        string[] lines = File.ReadAllText(notes).Split('\n');
        lines[0] = Convert.ToHexStringLower(SHA256.HashData(profile).AsSpan(0, IdBytes));
        lines[2] = DateTime.UtcNow.AddYears(1).ToString("O");
        File.WriteAllText(notes, string.Join('\n', lines));
    }
}
