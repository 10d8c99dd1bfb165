# cpack reads this first. Without these tools, the package wouldn't say what it needs.
find_program(SHLIBDEPS dpkg-shlibdeps)
find_program(FILE file)
if(NOT SHLIBDEPS OR NOT FILE)
    message(FATAL_ERROR "Please run this as root first: apt-get install dpkg-dev file")
endif()
