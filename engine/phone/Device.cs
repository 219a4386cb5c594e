using System.Globalization;
using System.Runtime.InteropServices;

namespace Corvelle.Engine;

/// <summary>Information about the machine, its system and this program.</summary>
public sealed class Device
{
    private const string ModelFile = "/sys/class/dmi/id/product_name";
    private const string MachineIdFile = "/etc/machine-id";

    private readonly Lazy<string> _id = new(FindId);
    private readonly Lazy<string> _model = new(FindModel);

    public static Device Instance => Services.Get<Device>();

    /// <summary>A random name for this installation. It has a file of its own and outlives the preferences.</summary>
    public string Id => _id.Value;

    /// <summary>The id of the machine, the same for all its users; its network name if the system has no id.</summary>
    public static string MachineId => File.Exists(MachineIdFile) ? File.ReadAllText(MachineIdFile).Trim() : Environment.MachineName;

    /// <summary>"PC" when the system doesn't know.</summary>
    public string Model => _model.Value;

    /// <summary>Name and version of the system.</summary>
    public string System => RuntimeInformation.OSDescription;

    /// <summary>The language that the system speaks; the invariant culture when none is set.</summary>
    public CultureInfo Language => CultureInfo.InstalledUICulture;

    /// <summary>Three fields, such as 1.3.292.</summary>
    public string AppVersion => typeof(Device).Assembly.GetName().Version!.ToString(3);

    /// <summary>Free space for the data folder in bytes; 0 if the folder can't be created.</summary>
    public long FreeSpace
    {
        get
        {
            try
            {
                return new DriveInfo(Directory.CreateDirectory(DataFolder.Instance.Root).FullName).AvailableFreeSpace;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                return 0;
            }
        }
    }

    private static string FindId()
    {
        string file = DataFolder.Instance.PathOf("device-id");
        if (File.Exists(file) && Guid.TryParse(File.ReadAllText(file), out var known))
            return known.ToString("N");
        string id = Guid.NewGuid().ToString("N");
        AtomicFile.Write(file, id);
        return id;
    }

    private static string FindModel()
    {
        string model = File.Exists(ModelFile) ? File.ReadAllText(ModelFile).Trim() : "";
        return model == "" ? "PC" : model;
    }
}
