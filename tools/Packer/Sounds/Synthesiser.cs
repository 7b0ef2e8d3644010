/*
 * Mixes the tones of a recipe into one growing buffer, then adds the room and sets the volume.
 * Render makes a new instance for each call, so buffer, wave tables and noise are not shared
 * between renders that run in parallel. Loose tones go straight to the Play that computes samples;
 * tracks go through the Play that reads phrases, which calls the other once for each note and
 * instrument tone. Finish must come last, since it measures the loudest moment with the echoes
 * included.
 */
namespace Vellumbra.Packer.Sounds;

/// <summary>Turns a recipe into samples between -1 and 1.</summary>
public sealed class Synthesiser
{
    public const int Rate = 22050;

    private const int Cycle = 2048;
    private const float Tail = 1.6f;

    private readonly Dictionary<(Wave Wave, int Partials), float[]> cycles = [];
    /// <summary>
    /// The fixed seed makes a recipe give the same noise at each rendering.
    /// </summary>
    private readonly Random noise = new(1);
    private float[] samples = [];

    /// <exception cref="FormatException">A phrase or an instrument is wrong.</exception>
    public static float[] Render(Recipe recipe)
    {
        var synthesiser = new Synthesiser();
        foreach (var tone in recipe.Tones)
        {
            synthesiser.Play(tone, tone.Pitch, tone.Glide, tone.At, tone.Length, 1);
        }

        foreach (var track in recipe.Tracks)
        {
            synthesiser.Play(recipe, track);
        }

        var sound = synthesiser.samples;
        if (recipe.Room > 0)
        {
            // The echoes need room to die away: 1.6 seconds add 35,280 silent samples, and Echo
            // writes only within the array's length.
            Array.Resize(ref sound, sound.Length + (int)(Tail * Rate));
            Echo(sound, recipe.Room);
        }

        return Finish(sound, recipe.Volume);
    }

    private void Play(Recipe recipe, Track track)
    {
        if (!recipe.Instruments.TryGetValue(track.Instrument, out var instrument))
        {
            throw new FormatException($"there is no instrument {track.Instrument}");
        }

        // Seconds a step: a tempo of 90 with 2 steps a beat gives 60 / 90 / 2 = 0.33.
        var step = 60 / recipe.Tempo / recipe.Steps;
        var now = 0;
        // Notes that still sound, with the step they began at. As this and the step count outlive
        // a phrase, a "-" that opens the next phrase holds the last note on.
        var held = new List<(float Pitch, int From)>();
        foreach (var name in track.Plays.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var phrase = recipe.Phrases.GetValueOrDefault(name) ?? throw new FormatException($"there is no phrase {name}");
            foreach (var word in phrase.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                // A note's length is known only when another word ends it. In "C4 - ." the note
                // starts at step 0 and the rest ends it at step 2, so it lasts two steps.
                if (word != "-")
                {
                    End();
                    if (word != ".")
                    {
                        held.AddRange(word.Split('+').Select(note => (FrequencyConverter.Parse(note), now)));
                    }
                }

                now++;
            }
        }

        End();

        void End()
        {
            foreach (var (pitch, from) in held)
            {
                foreach (var tone in instrument)
                {
                    // The held steps replace the tone's own length, and a glide of 0 keeps the
                    // pitch level.
                    Play(tone, pitch * tone.Ratio, 0, (from * step) + tone.At, (now - from) * step, track.Volume);
                }
            }

            held.Clear();
        }
    }

    private void Play(Tone tone, float pitch, float glide, float at, float length, float volume)
    {
        int start = (int)(at * Rate), count = (int)((length + tone.Release) * Rate);
        if (start + count > samples.Length)
        {
            Array.Resize(ref samples, start + count);
        }

        // Partials above half the sample rate would come back as false tones.
        var cycle = CycleOf(tone.Wave, (int)(Rate / 2f / Math.Max(20, Math.Max(pitch, glide))));
        double place = 0;
        float low = 0, band = 0;
        for (var i = 0; i < count; i++)
        {
            // Reaches 1 at the end of the length and stays there, so pitch and filter edge stand
            // still during the release.
            float time = (float)i / Rate, part = Math.Min(1, time / length);
            // Glides by equal ratios, as the ear hears pitch: from 220 to 880 Hz, halfway is 440.
            var frequency = glide > 0 ? pitch * MathF.Pow(glide / pitch, part) : pitch;
            if (tone.Vibrato > 0)
            {
                frequency *= MathF.Pow(2, tone.Vibrato * MathF.Sin(time * tone.Tremble * MathF.Tau) / 12);
            }

            // Adding up the phase, rather than computing it from the time, keeps the wave unbroken
            // while the frequency changes.
            place = (place + ((double)frequency / Rate)) % 1;
            var sample = tone.Wave == Wave.Noise ? (noise.NextSingle() * 2) - 1 : Between(cycle, (float)place * Cycle);
            if (tone.Filter != Filter.None)
            {
                var edge = tone.Edge[0] * MathF.Pow(tone.Edge[^1] / tone.Edge[0], part);
                // The tangent grows without bound towards half the sample rate, so the edge stops
                // at 0.45 of the rate.
                float bend = MathF.Tan(MathF.PI * Math.Min(edge, Rate * 0.45f) / Rate), damp = 1 / tone.Ring;
                // One step of a state variable filter. The variables low and band carry its state
                // to the next sample, so they may change only after high, middle and bottom are
                // computed from the old values.
                var high = (sample - ((damp + bend) * band) - low) / (1 + (bend * (bend + damp)));
                float middle = (bend * high) + band, bottom = (bend * middle) + low;
                (band, low) = ((bend * high) + middle, (bend * middle) + bottom);
                sample = tone.Filter switch { Filter.Low => bottom, Filter.High => high, _ => middle * damp };
            }

            samples[start + i] += sample * Strength(tone, time, length) * tone.Volume * volume;
        }
    }

    private static float Strength(Tone tone, float time, float length)
    {
        // After the attack the strength nears Sustain exponentially; once Decay has passed, about
        // 2% of the way is left. An attack of 0 skips the division.
        var strength = time < tone.Attack
            ? time / tone.Attack
            : tone.Sustain + ((1 - tone.Sustain) * MathF.Exp(-4 * (time - tone.Attack) / tone.Decay));
        return time < length ? strength : strength * (1 - ((time - length) / tone.Release));
    }

    private float[] CycleOf(Wave wave, int partials)
    {
        // At 440 Hz 25 partials fit below half the rate; from about 275 Hz down, all pitches share
        // the table with 40.
        partials = Math.Clamp(partials, 1, 40);
        if (!cycles.TryGetValue((wave, partials), out var cycle))
        {
            // Two extra samples repeat the start: Between reads one past its place, and a phase
            // just below 1 can round up to 1 as a float.
            cycles[(wave, partials)] = cycle = new float[Cycle + 2];
            for (var partial = 1; partial <= partials; partial++)
            {
                var odd = partial % 2 == 1;
                var strength = wave switch
                {
                    Wave.Triangle => odd ? 0.81f / (partial * partial) * (partial % 4 == 1 ? 1 : -1) : 0,
                    Wave.Square => odd ? 1f / partial : 0,
                    Wave.Saw => 0.6f / partial,
                    Wave.Flute => partial switch { 1 => 0.9f, 2 => 0.16f, 3 => 0.1f, 4 => 0.02f, _ => 0 },
                    Wave.String => 0.8f * MathF.Pow(partial, -1.7f),
                    _ => partial == 1 ? 1 : 0,
                };
                for (var i = 0; i < cycle.Length && strength != 0; i++)
                {
                    cycle[i] += strength * MathF.Sin(MathF.Tau * partial * i / Cycle);
                }
            }
        }

        return cycle;
    }

    private static float Between(float[] cycle, float place) => float.Lerp(cycle[(int)place], cycle[(int)place + 1], place - (int)place);

    /// <summary>A room: four echoes of unlike length that feed themselves, blurred by two more.</summary>
    private static void Echo(float[] sound, float amount)
    {
        var wet = new float[sound.Length];
        foreach (var delay in (ReadOnlySpan<int>)[653, 797, 883, 1013])
        {
            var line = new float[delay];
            float dull = 0;
            for (var i = 0; i < sound.Length; i++)
            {
                // The slot holds what was stored one delay ago, so it must be read before it is
                // overwritten. Feeding back 0.84 of it, less than 1, lets the echo fade, and the
                // smoothing in dull makes high tones fade faster.
                var back = line[i % delay];
                dull += (back - dull) * 0.55f;
                line[i % delay] = sound[i] + (dull * 0.84f);
                wet[i] += back * 0.25f;
            }
        }

        foreach (var delay in (ReadOnlySpan<int>)[113, 281])
        {
            var line = new float[delay];
            for (var i = 0; i < wet.Length; i++)
            {
                // An all-pass filter: it smears the echoes in time but leaves the balance of
                // frequencies as it was.
                float back = line[i % delay], into = wet[i] + (back * 0.5f);
                line[i % delay] = into;
                wet[i] = back - (into * 0.5f);
            }
        }

        // Added only now, because each of the four echoes must read the dry sound.
        for (var i = 0; i < sound.Length; i++)
        {
            sound[i] += wet[i] * amount;
        }
    }

    /// <summary>Brings the loudest moment to the wished volume and ends where nothing more can be heard, without a click.</summary>
    private static float[] Finish(float[] sound, float volume)
    {
        var loudest = sound.Length == 0 ? 0 : sound.Max(Math.Abs);
        if (loudest == 0)
        {
            throw new FormatException("nothing can be heard");
        }

        // The loudest sample itself passes this test, so at least one sample remains.
        var end = Array.FindLastIndex(sound, sample => Math.Abs(sample) > loudest / 500) + 1;
        Array.Resize(ref sound, end);
        var fade = Math.Min(end, Rate / 100);
        for (var i = 0; i < end; i++)
        {
            // With a loudest sample of 2 and a volume of 0.7, all is scaled by 0.35. The last 220
            // samples, or all of a shorter sound, also fall evenly towards zero.
            sound[i] *= volume / loudest * Math.Min(1, (float)(end - i) / fade);
        }

        return sound;
    }
}
