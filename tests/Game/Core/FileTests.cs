/*
 * Runs the file store, the cipher, the installation and the settings against a temporary folder
 * that is deleted afterwards. Save writes one record, while Keep holds records back until
 * WriteKept writes them together. Tests damage files by writing to the folder directly, and block
 * a write by putting a folder where the file should go. Restart then opens the same folder with a
 * new engine, to see what the next game would find.
 */
namespace Vellumbra.Tests.Core;

/// <summary>What lies in the data folder survives cut files, other passwords and writers at the same time.</summary>
public class FileTests : EngineFixture
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra").FullName;

    public FileTests() => JsonFileStore.OpenFolder(folder);

    public override void Dispose()
    {
        // The engine goes first, since it works with files in the folder that is deleted next.
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// A record's file is named after the player's id and the record's type.
    /// </summary>
    private string HeroFile => Path.Combine(folder, "P-StateHeroData.json");

    [Theory]
    [InlineData("")]
    [InlineData("abc")]
    [InlineData("12345678")]
    [InlineData("😀 and a long text that fills more than one block of the cipher")]
    public void Texts_survive_the_cipher(string text)
    {
        var enciphered = StringCipher.Encrypt(text);
        // Two bytes a character, filled up to whole blocks of 16 with at least one byte of
        // padding, then Base64. "12345678" has 16 bytes, so it takes two blocks, 32 bytes, and 4 *
        // (34 / 3) = 44 characters.
        Assert.Equal(4 * (((16 * ((2 * text.Length / 16) + 1)) + 2) / 3), enciphered.Length);
        Assert.Equal(text, StringCipher.Decrypt(enciphered));
        // A wrong password mostly breaks the padding and throws, but by chance it can yield
        // garbled text. The inner assertion turns that case into an exception too, so either
        // outcome passes.
        Assert.NotNull(Record.Exception(() => Assert.Equal(text, StringCipher.Decrypt(StringCipher.Encrypt(text, "other")))));
        Assert.Throws<FormatException>(() => StringCipher.Decrypt("{}"));
    }

    [Fact]
    public void A_record_is_read_back_whether_enciphered_or_not()
    {
        foreach (var encipher in new[] { true, false })
        {
            JsonFileStore.Save(new StateHeroData { PlayerId = "P", HeroIdsOfActiveSpells = [3] }, "P", encipher);
            Assert.Equal(!encipher, File.ReadAllText(HeroFile).StartsWith('{'));
            // Loading with decipher set also reads the plain form, so files of both kinds can lie
            // in one folder.
            Assert.Equal([3], JsonFileStore.Load<StateHeroData>("P", decipher: true)!.HeroIdsOfActiveSpells);
        }

        // A record without a file gives null, while an id that would lead out of the folder is
        // refused.
        Assert.Null(JsonFileStore.Load<StateLootData>("P", decipher: true));
        Assert.Throws<ArgumentException>(() => JsonFileStore.Load<StateLootData>("../P"));
    }

    [Theory]
    [InlineData("{ \"PlayerId\": \"P\", \"Her")]
    [InlineData("cut Base64")]
    [InlineData("QUJDRA==")]
    [InlineData("")]
    public void A_file_that_cannot_be_read_is_set_aside(string content)
    {
        File.WriteAllText(HeroFile, content);
        Assert.Null(JsonFileStore.Load<StateHeroData>("P", decipher: true));
        // The bad file keeps its content under another name, so nothing is lost and the way is
        // free for a new save.
        Assert.Equal(content, File.ReadAllText(HeroFile + ".damaged"));
        Assert.Equal(LogLevel.Warning, Engine.Log.Lines.Single().Level);

        File.WriteAllText(HeroFile, "again");
        Assert.Null(JsonFileStore.Load<StateHeroData>("P", decipher: true));
        // A second damaged file gets a number, so it does not overwrite the first.
        Assert.Equal("again", File.ReadAllText(HeroFile + ".damaged2"));
    }

    [Fact]
    public async Task Writers_and_readers_of_one_file_do_not_disturb_each_other()
    {
        JsonFileStore.Save(new StateHeroData { PlayerId = "P" }, "P", encipher: true);
        await Task.WhenAll(Enumerable.Range(0, 4).Select(worker => Task.Run(() =>
        {
            for (var i = 0; i < 20; i++)
            {
                // The workers write lists of 0 to 1500 ids, so a reader that met a half-written
                // file would fail to parse it or get null.
                JsonFileStore.Save(new StateHeroData { PlayerId = "P", HeroIdsOfActiveSpells = [.. Enumerable.Range(0, 500 * worker)] }, "P", encipher: true);
                Assert.Equal("P", JsonFileStore.Load<StateHeroData>("P", decipher: true)!.PlayerId);
            }
        })));
        // Names ending in ".new" belong to writes under way; none may be left when all are done.
        Assert.Empty(Directory.GetFiles(folder, "*.new"));
    }

    /// <summary>A save that was cut short: what is in the way of the second file stops it there.</summary>
    [Theory]
    [InlineData("P-StateLootData.json.new", 1)]
    [InlineData("P-StateLootData.json", 2)]
    public async Task A_save_of_several_records_counts_whole_or_not_at_all(string obstacle, int expected)
    {
        Keep(1);
        await JsonFileStore.WriteKept();
        // In the second case the first save has left a file of this name, and a folder can't be
        // created over it.
        if (File.Exists(Path.Combine(folder, obstacle)))
        {
            File.Delete(Path.Combine(folder, obstacle));
        }

        Directory.CreateDirectory(Path.Combine(folder, obstacle));
        Keep(2);
        // Kept records are already visible to Load before they are written.
        Assert.Equal(2, JsonFileStore.Load<StateLootData>("P", decipher: true)!.LootVaultLevel);
        await Assert.ThrowsAnyAsync<Exception>(JsonFileStore.WriteKept);

        Directory.Delete(Path.Combine(folder, obstacle));
        using var next = Restart();
        // Blocked at the ".new" file, the save never became complete and both records stay at 1.
        // Blocked only at the final name, it is completed after the restart and both are 2. A mix
        // of 1 and 2 would be a torn save.
        Assert.Equal(expected, JsonFileStore.Load<StateCurrencyData>("P", decipher: true)!.Gold);
        Assert.Equal(expected, JsonFileStore.Load<StateLootData>("P", decipher: true)!.LootVaultLevel);

        static void Keep(int value)
        {
            JsonFileStore.Keep(new StateCurrencyData { PlayerId = "P", Gold = value }, "P", encipher: true);
            JsonFileStore.Keep(new StateLootData { PlayerId = "P", LootVaultLevel = value }, "P", encipher: true);
        }
    }

    [Fact]
    public async Task A_file_that_another_program_holds_for_a_moment_is_waited_for()
    {
        // A folder of the file's name makes writing fail until the other thread removes it, so
        // Save succeeds only by trying again.
        Directory.CreateDirectory(HeroFile);

        // On a thread of its own: those of the pool come late while other tests run.
        var release = Task.Factory.StartNew(
            () =>
            {
                Thread.Sleep(100);
                Directory.Delete(HeroFile);
            },
            CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        JsonFileStore.Save(new StateHeroData { PlayerId = "P" }, "P");
        await release;
        Assert.Equal("P", JsonFileStore.Load<StateHeroData>("P")!.PlayerId);
    }

    [Fact]
    public async Task The_copy_of_the_last_save_gives_all_records_back_or_none()
    {
        JsonFileStore.Keep(new StateCurrencyData { PlayerId = "P", Gold = 1 }, "P", encipher: true);
        JsonFileStore.Keep(new StateHeroData { PlayerId = "P", SeraphMeterExperience = 1 }, "P", encipher: true);
        await JsonFileStore.WriteKept();
        // Only the currency is kept this time, yet the copy must still hold the hero from the
        // first write.
        JsonFileStore.Keep(new StateCurrencyData { PlayerId = "P", Gold = 2 }, "P", encipher: true);
        await JsonFileStore.WriteKept();
        // Save does not touch the copy, so taking it brings Gold back from 3 to 2.
        JsonFileStore.Save(new StateCurrencyData { PlayerId = "P", Gold = 3 }, "P", encipher: true);
        File.WriteAllText(HeroFile, "cut");

        Type[] types = [typeof(StateCurrencyData), typeof(StateHeroData), typeof(StateLootData)];
        Assert.True(JsonFileStore.TakeCopy("P", types));
        Assert.Equal((2, 1), (JsonFileStore.Load<StateCurrencyData>("P", decipher: true)!.Gold, JsonFileStore.Load<StateHeroData>("P", decipher: true)!.SeraphMeterExperience));
        // No loot was ever kept, and a missing record does not stop the others from coming back.
        Assert.Equal([true, true, false], types.Select(type => JsonFileStore.WasSaved("P", type)));

        JsonFileStore.Save(new StateCurrencyData { PlayerId = "P", Gold = 3 }, "P", encipher: true);
        // With the copy itself cut, TakeCopy must refuse and leave the current records as they
        // are.
        File.WriteAllText(Path.Combine(folder, "saved.json"), "cut");
        Assert.False(JsonFileStore.TakeCopy("P", types));
        Assert.Equal(3, JsonFileStore.Load<StateCurrencyData>("P", decipher: true)!.Gold);
    }

    [Fact]
    public void The_installation_stays_the_same_as_long_as_one_of_its_files_is_whole()
    {
        var first = Installation.Current;
        string[] files = [Path.Combine(folder, "installation.json"), Path.Combine(folder, "installation.copy.json")];
        foreach (var damaged in files)
        {
            // One file is damaged in each round. The second round can only succeed because the
            // first repaired its file from the other.
            File.WriteAllText(damaged, "{}");
            using var again = Restart();
            Assert.NotSame(first, Installation.Current);
            Assert.Equal((first.DeviceId, first.LoginSecret, first.FilePassword), (Installation.Current.DeviceId, Installation.Current.LoginSecret, Installation.Current.FilePassword));
            if (!OperatingSystem.IsWindows())
            {
                // The repaired file holds secrets, so only its owner may read or write it.
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(damaged));
            }
        }

        Array.ForEach(files, file => File.WriteAllText(file, "{}"));
        using var next = Restart();
        // With both files damaged it throws instead of making up a new identity, and leaves the
        // files untouched.
        Assert.Throws<InvalidDataException>(() => Installation.Current);
        Assert.All(files, file => Assert.Equal("{}", File.ReadAllText(file)));
    }

    [Fact]
    public void Settings_keep_what_was_set_and_are_written_only_once_loaded()
    {
        GameSettings.Instance.MusicEnabled = false;
        // Nothing has been loaded yet, so this writes nothing, and the Load below finds the music
        // still on.
        GameSettings.Save();

        GameSettings.Load();
        Assert.True(GameSettings.Instance.MusicEnabled);
        GameSettings.Instance.MusicEnabled = false;
        GameSettings.Instance.DI_Gold = false;
        GameSettings.Instance.ScreenShakeEnabled = null;
        GameSettings.Save();
        GameSettings.Load();
        // ScreenShakeEnabled was saved as null and comes back as true, while ProfanityFilter stays
        // null until it is set.
        Assert.Equal((false, false, true, null), (GameSettings.Instance.MusicEnabled, GameSettings.Instance.DI_Gold, GameSettings.Instance.ScreenShakeEnabled, GameSettings.Instance.ProfanityFilter));
    }

    /// <summary>Another game with the same folder.</summary>
    private Engine Restart()
    {
        var next = new Engine();
        JsonFileStore.OpenFolder(folder);
        return next;
    }
}
